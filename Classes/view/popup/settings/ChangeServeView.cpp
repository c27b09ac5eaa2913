#include "view/popup/settings/ChangeServeView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Net/command/LogoutCommand.h"
#include "Net/command/ModeratorCommands.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/control/EditBox.h"
#include "engine/control/TableViewCell.h"
#include "engine/draw/NineSprite.h"
#include "engine/files/JsonItem.h"
#include "engine/files/UserDefaults.h"
#include "engine/http/HttpClient.h"
#include "engine/http/HttpRequest.h"
#include "engine/http/HttpResponse.h"
#include "model/GlobalData.h"
#include "view/shapes/ListView.h"

#include <algorithm>

namespace
{
constexpr Size cellSize{213, 70}; // three side by side

class ServerButtonCell : public TableViewCell
{
public:
    static ServerButtonCell* create(const std::string& name, const char* picture)
    {
        return createWith<ServerButtonCell>(&ServerButtonCell::init, name, picture);
    }
    void setData(const std::string& name, const char* picture)
    {
        removeAllChildren();
        init(name, picture);
    }

private:
    bool init(const std::string& name, const char* picture)
    {
        setContentSize(cellSize);
        NineSprite* ground = CCLoadSprite::createScale9Sprite(picture);
        ground->setPreferredSize({200, 60});
        ground->setPosition(106, 35);
        addChild(ground);
        CCLabelQJ* label = CCLabelQJ::create(name, 24);
        label->setMaxScaleXByWidth(190);
        label->setPosition(106, 35);
        addChild(label);
        return true;
    }
};

int numberIn(const JsonItem* entry, const char* key)
{
    const std::string text = JsonItem::getText(entry, key, "-1");
    return text.empty() ? -1 : wholeOf(text);
}
} // namespace

ServerGroup::ServerGroup(const JsonItem* entry)
    : name(JsonItem::getText(entry, "name", "-1")), zone(JsonItem::getText(entry, "zone")),
      ip(JsonItem::getText(entry, "ip")), port(numberIn(entry, "port")), id(numberIn(entry, "id"))
{
}

ChangeServeView* ChangeServeView::create()
{
    return createWith<ChangeServeView>(&ChangeServeView::init);
}

bool ChangeServeView::init()
{
    PopupBaseView::init();
    loadLayout(this, "ChangeSeverView");
    setTitleName("ChangeServer");
    changeBGHeight(m_BG);
    changeBGHeight(m_container);
    m_container->removeAllChildren();

    float y = addBoxes(m_BG->getContentSize().height - 30);
    Button* change = Button::create(CCLoadSprite::createScale9Sprite("btn_green3.png"));
    change->setPreferredSize({240, 70});
    CCCommonUtils::setButtonTitle(change, "change");
    change->setPosition(m_container->getContentSize().width / 2, y - 40);
    change->addTargetWithActionForControlEvents(this, &ChangeServeView::onChangeClick,
                                                ControlEvent::touchUpInside);
    m_container->addChild(change);
    y -= 80;
    addInfos(y);
    addList(y - 240);
    setData();
    return true;
}

float ChangeServeView::addBoxes(float top)
{
    m_zoneBox = addBox("ZONE ID", 15, top - 50);
    m_zoneBox->setInputMode(EditBox::modeDigits);
    m_zoneBox->setText(LocalController::shared()->getZone());
    return top - 50 - 65;
}

EditBox* ChangeServeView::addBox(const char* title, int letters, float y)
{
    CCLabelQJ* label = CCLabelQJ::create(title);
    label->setAnchorPoint({1, 0.5f});
    label->setAlignment(HorizontalAlignment::right);
    label->setPosition(170, y);
    m_container->addChild(label);

    EditBox* box = EditBox::create({400, 45}, CCLoadSprite::createScale9Sprite("UI_chat_text.png"));
    box->setMaxLength(letters);
    box->setFontColor({0, 0, 0});
    box->setFontSize(22);
    box->setReturnType(EditBox::returnDone);
    box->setPosition(m_container->getContentSize().width * 0.6f, y);
    m_container->addChild(box);
    return box;
}

void ChangeServeView::addInfos(float y)
{
    const UserDefaults* saved = UserDefaults::shared();
    for (const std::string& text :
         {std::string(), "curIP:" + saved->getText("account_ip"),
          "curPort:" + std::to_string(saved->getInt("account_port")),
          "curZone:" + saved->getText("account_zone"), "curGameUid:" + saved->getText("game_uid")})
    {
        y -= 40;
        CCLabelQJ* label = CCLabelQJ::create(text);
        label->setAnchorPoint({0, 0.5f});
        label->setPosition(200, y);
        m_container->addChild(label);
        if (!m_currentServer)
            m_currentServer = label;
    }
}

void ChangeServeView::addList(float height)
{
    Node* holder = Node::create();
    holder->setContentSize({640, height});
    m_container->addChild(holder);
    m_list = ListView::in(
        holder, cellSize, [this] { return m_servers.size(); },
        [this](int i)
        {
            return m_list->cell<ServerButtonCell>(m_servers[i].name,
                                                  i == m_selected ? look().selected : look().usual);
        });
    m_list->setColumns(3);
    m_list->setTouchPriority(2);
    m_list->onTap(
        [this](int i)
        {
            m_selected = i;
            choose(m_servers[i]);
            m_list->reloadInPlace();
        });
}

bool ChangeServeView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_BG, m_container);
}

// The list

void ChangeServeView::setData()
{
    const std::string url = "http://" + LocalController::shared()->getServerListIp() +
                            "/gameservice/getserverlist.php?gmFlag=" + CC_ITOA(player().gmFlag);
    LOG_INFO("change URL: %s", url.c_str());
    auto* request = new HttpRequest;
    request->setUrl(url);
    request->setRequestType(HttpRequest::post);
    request->setResponseCallback(this, &ChangeServeView::onGetServerList);
    request->setTag("error_report");
    HttpClient::shared()->send(request);
    request->release();
}

void ChangeServeView::onGetServerList(HttpClient* /*client*/, HttpResponse* response)
{
    LOG_INFO("response code: %d", response->getResponseCode());
    if (!response->isSucceed())
    {
        LOG_INFO("response failed!\nerror buffer: %s", response->getErrorText().c_str());
        return;
    }
    const JsonRoot answer = JsonItem::parse(response->getResponseData());
    const JsonItem* list = JsonItem::getItem(answer, "serverList");
    for (int i = 0; i < JsonItem::getSize(list); ++i)
        m_servers.emplace_back(JsonItem::getItem(list, i));
    m_list->reloadData();
    setCurServer();
}

void ChangeServeView::setCurServer()
{
    const std::string ip = UserDefaults::shared()->getText("account_ip");
    const auto current = std::ranges::find(m_servers, ip, &ServerGroup::ip);
    m_currentServer->setString("curServer:" + (current == m_servers.end() ? "" : current->name));
}

void ChangeServeView::choose(const ServerGroup& server)
{
    m_zoneBox->setText(server.zone);
}

/** The server's answer leads to the loading scene, which asks for the servers of that zone. */
void ChangeServeView::onChangeClick(RefObject* /*sender*/, unsigned /*event*/)
{
    const std::string zone = m_zoneBox->getText();
    LOG_INFO(">>> %s", zone.c_str());
    if (zone.empty())
        return;
    LocalController::shared()->setZone(zone);
    (new LogoutCommand)->sendAndRelease();
    PopupViewController::getInstance()->removeAllPopupView();
}

// For game masters

ChangeServeGMView* ChangeServeGMView::create()
{
    return createWith<ChangeServeGMView>(&ChangeServeGMView::init);
}

float ChangeServeGMView::addBoxes(float top)
{
    m_ipBox = addBox("IP", 15, top);
    m_portBox = addBox("PORT", 4, top - 50);
    m_zoneBox = addBox("ZONE", 15, top - 100);
    m_uidBox = addBox("GAME UID", 20, top - 150);
    m_uidBox->setPlaceHolder("GAME UID");
    return top - 215;
}

void ChangeServeGMView::choose(const ServerGroup& server)
{
    ChangeServeView::choose(server);
    m_ipBox->setText(server.ip);
    m_portBox->setText(CC_ITOA(server.port));
}

void ChangeServeGMView::onChangeClick(RefObject* /*sender*/, unsigned /*event*/)
{
    const GMCommand::Target target{m_ipBox->getText(), m_zoneBox->getText(), wholeOf(m_portBox->getText()),
                                   m_uidBox->getText()};
    if (!target.gameUid.empty())
    {
        LOG_INFO(">>> %s %d %s %s", target.ip.c_str(), target.port, target.zone.c_str(),
                 target.gameUid.c_str());
        GMCommand::logInTo(target);
        return;
    }
    const auto listed = std::ranges::find(servers(), target.ip, &ServerGroup::ip);
    if (listed == servers().end())
        CCCommonUtils::flyHint("", "", "This server is not in the list: type a GAME UID.");
    else
        (new GMCommand(target, listed->id))->sendAndRelease();
}
