/*
 * Lists the servers and shows the one now connected apart from the rest. The servers live in
 * GlobalData, so they outlast this popup: init shows them at once when there are some and
 * otherwise asks for them over HTTP. The answer fills the same map and then leads to the same
 * showTableView. When the request fails, the popup stays open without a list.
 */
#include "view/popup/settings/LoginServiceView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCDevice.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/NetController.h"
#include "Net/command/LogoutCommand.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/files/JsonItem.h"
#include "engine/http/HttpClient.h"
#include "engine/http/HttpRequest.h"
#include "engine/http/HttpResponse.h"
#include "model/GlobalData.h"
#include "view/popup/settings/ServerListCell.h"
#include "view/shapes/ListView.h"

#include <algorithm>

namespace
{
// One value of a server: its name in the answer, its name in the row that ServerInfo is made from,
// and the text used when the answer lacks it. So "gameUserLevel" becomes "level", or "-1" without
// one.
struct Field
{
    const char* sent;
    const char* read;
    const char* fallback;
};
constexpr Field fields[] = {
    {"id", "id", "-1"},         {"port", "port", "-1"},           {"new", "bNew", "-1"},
    {"name", "name", "-1"},     {"recommend", "bRecommend", ""},  {"zone", "zone", ""},
    {"ip", "ip", ""},           {"gameUserName", "nickName", ""}, {"gameUserLevel", "level", "-1"},
    {"gameUid", "gameUid", ""},
};

std::map<int, ServerInfo>& servers()
{
    // A reference, so what onGetServerList writes lands in the shared map.
    return GlobalData::shared()->serverList;
}

ServerInfo readServer(const JsonItem* server)
{
    ValueDict* row = ValueDict::create();
    for (const Field& field : fields)
        row->set(field.read, JsonItem::getText(server, field.sent, field.fallback));
    return ServerInfo(row);
}
} // namespace

LoginServiceView::LoginServiceView() = default;

LoginServiceView::~LoginServiceView() = default;

LoginServiceView* LoginServiceView::create(int /*kind*/)
{
    return createWith<LoginServiceView>(&LoginServiceView::init);
}

bool LoginServiceView::init()
{
    PopupBaseView::init();
    // Binds the members, so it has to come before the texts and the button are set.
    loadLayout(this, "LoginService");
    setTitleName(localText("105212"));
    changeBGHeight(m_bg);
    m_text1->setString(localText("105211"));
    m_text2->setString(localText("105212"));
    m_newAccountBtn->setVisible(false);
    CCCommonUtils::setButtonTitle(m_newAccountBtn, localText("105213"));
    if (servers().empty())
        askForServers();
    else
        showTableView();
    return true;
}

bool LoginServiceView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_bg, m_text1, m_text2, m_newAccountBtn, m_listNode, m_recentNode);
}

ControlHandler LoginServiceView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onNewAccountBtnClick", &LoginServiceView::onNewAccountBtnClick);
}

// The list

void LoginServiceView::askForServers()
{
    const std::string page =
        "http://" + LocalController::shared()->getServerListIp() + ":8888/gameservice/getserverlist.php";
    // Remembers who asks, because the player can change before the answer comes.
    m_uid = player().uid;
    LOG_INFO("change URL: %s", page.c_str()); // the query tells who plays
    auto* request = new HttpRequest;
    // The device's id is escaped so that no character in it can break up the query.
    request->setUrl(page + "?uuid=" + HttpRequest::escape(CCDevice::getDeviceUid()) +
                    "&loginFlag=" + std::to_string(player().gmFlag) + "&loginFlag=0");
    request->setRequestType(HttpRequest::post);
    request->setTag("error_report");
    request->setResponseCallback(this, &LoginServiceView::onGetServerList);
    HttpClient::shared()->send(request);
    // Gives back the reference that came with new; the client has the request by now.
    request->release();
}

void LoginServiceView::onGetServerList(HttpClient* /*client*/, HttpResponse* response)
{
    if (!response)
        return;
    LOG_INFO("%s completed", response->getHttpRequest()->getTag().c_str());
    LOG_INFO("response code: %d", response->getResponseCode());
    if (!response->isSucceed())
    {
        LOG_INFO("response failed!\nerror buffer: %s", response->getErrorText().c_str());
        return;
    }
    if (player().uid != m_uid)
        return; // another account's list
    const JsonItem::Root answer = JsonItem::parse(response->getResponseData());
    GlobalData::shared()->serverListCountry = JsonItem::getInt(answer, "country");
    const JsonItem* list = JsonItem::getItem(answer, "serverList");
    // The key is the place in the answer and not the server's id. Three servers get 0, 1 and 2,
    // and showTableView relies on there being no gaps, as it looks up each row by its number.
    for (int i = 0; i < JsonItem::getSize(list); ++i)
        servers()[i] = readServer(JsonItem::getItem(list, i));
    showTableView();
}

void LoginServiceView::showTableView()
{
    constexpr float roomForRecent = 300;
    // The current server is the one whose ip equals that of the connection. If none does, the node
    // for it stays empty.
    const auto current = std::ranges::find_if(
        servers(), [](const auto& entry) { return entry.second.ip == NetController::shared()->getIp(); });
    if (current != servers().end())
        m_recentNode->addChild(ServerListCell::create(current->first, current->second));

    // The count and the rows are read from the shared map whenever the list asks, not from a copy.
    m_tableView = ListView::in(
        m_listNode, {260, 65}, [] { return servers().size(); },
        [this](int i) { return m_tableView->cell<ServerListCell>(i, servers().at(i)); });
    // The list moves down by the same amount whether or not a current server was found. Each call
    // moves it again, so this method should run once per popup, as it does from init or from the
    // answer.
    m_listNode->moveBy(0, -roomForRecent);
    m_tableView->reloadData();
}

void LoginServiceView::onNewAccountBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // The command needs nothing from the popup, so it can be sent after the popup has closed.
    closeSelf();
    (new LogoutCommand)->sendAndRelease();
}
