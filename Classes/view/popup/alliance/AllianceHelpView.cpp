/*
 * Lists the help that alliance members ask for and lets the player answer one request or all of
 * them. The view keeps the requests in m_helps, from which the table makes a cell per row, so a
 * change to m_helps shows once refresh has reloaded the table. Requests for queues come with the
 * answer to the command sent in init; stamina requests are asked for after that and arrive as a
 * notice. A click in a cell sends its own command, lowers the shared counter and posts a notice by
 * which the view drops the row. Without an alliance the view sends no request and offers the way
 * to join one.
 */
#include "view/popup/alliance/AllianceHelpView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/ScalarIn.h"
#include "Net/NetResult.h"
#include "Net/command/AllianceHelpCommands.h"
#include "Net/command/StaminaCommands.h"
#include "controller/AllianceManager.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "model/GlobalData.h"
#include "model/QueueInfo.h"
#include "view/popup/alliance/JoinAllianceView.h"
#include "view/popup/hud/UIComponent.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

namespace
{
// Changes the counter through the reference, so the caller chooses which of the manager's or the
// alliance's numbers is meant. A count below zero is stored as 0, and the notice goes out after
// the change so that listeners read the new number.
void setCount(int& requests, int count)
{
    requests = std::max(count, 0);
    post(AllianceManager::helpNumChange);
}
} // namespace

// A request

AllianceHelpViewCell* AllianceHelpViewCell::create()
{
    return createWith<AllianceHelpViewCell>(&AllianceHelpViewCell::init);
}

bool AllianceHelpViewCell::init()
{
    loadLayout(this, "AllianceHelpViewCell");
    m_bgNode->removeAllChildren();
    CCCommonUtils::setButtonTitle(m_helpBtn, localText("115078"));
    return true;
}

bool AllianceHelpViewCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_bgNode, m_nameLabel, m_descTxt, m_progressTxt, m_iconPlaceHolder, m_picNode, m_helpBtn,
                 m_progress);
}

ControlHandler AllianceHelpViewCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onHelpClick", &AllianceHelpViewCell::onHelpClick);
}

// The stamina test comes before the switch, so such a request gets its own text whatever its
// allianceHelpType holds. A type without a case is shown by its number: 9 would give "type9" if no
// case had that value.
std::string AllianceHelpViewCell::description() const
{
    if (m_help.isStaminaHelp)
        return localText("7100202");
    switch (m_help.allianceHelpType)
    {
    case QueueInfo::building:
        return localText("115082", {std::to_string(m_help.level), m_help.buildingName});
    case QueueInfo::research:
    case QueueInfo::forging:
        return localText("115080", {m_help.buildingName});
    case QueueInfo::healing:
        return localText("115081");
    default:
        return CCCommonUtils::format("type%d", m_help.allianceHelpType);
    }
}

// Keeps a copy of the request, so the click handler does not depend on the view's vector, whose
// elements move when rows are added or erased.
void AllianceHelpViewCell::bind(const AllianceHelp& help)
{
    m_help = help;
    m_descTxt->setString(description());
    fitLabelWidth(m_descTxt, 380);

    m_picNode->removeAllChildren();
    // Both an empty name and "0" stand for a sender without a portrait, who gets the picture
    // "g044".
    const bool hasPortrait = !help.pic.empty() && help.pic != "0";
    CCCommonUtils::createHeadImg(m_picNode, help.senderId, hasPortrait ? help.pic : "g044", help.picVer,
                                 byScreen(95, 200));
    m_nameLabel->setString(help.name);

    const std::string progress = std::to_string(help.currentHelp) + "/" + std::to_string(help.amount);
    m_progressTxt->setString(localText("115078") + " " + progress);
    // An amount of 0 would divide by zero, so the bar then stays empty. With 3 of 10 the share is
    // 0.3 and the bar 78.6 wide out of 262; the clamp keeps it within its full width if more have
    // helped than were asked.
    const float share =
        help.amount > 0 ? static_cast<float>(help.currentHelp) / static_cast<float>(help.amount) : 0;
    m_progress->setContentSize({262 * std::clamp(share, 0.f, 1.f), 15});
    // Stamina requests keep the button whatever isUnanswered says, since updateStaminaHelp has
    // already left out those that the player sent or answered.
    m_helpBtn->setVisible(help.isUnanswered() || help.isStaminaHelp);
}

void AllianceHelpViewCell::onHelpClick(RefObject* /*sender*/, unsigned /*event*/)
{
    const KeepAlive keep(this); // the list is made anew below
    if (m_help.isStaminaHelp)
        (new AllianceStaminaHelpComamnd(m_help.uuid))->sendAndRelease();
    else
    {
        // Two kinds of request take two commands with different ids: stamina goes by uuid, a queue
        // by helpId. Only the queue's answer is noted with the manager.
        AllianceManager::getInstance()->noteHelpAnswered(m_help.helpId);
        (new AllianceRenderHelpCommand(m_help.helpId))->sendAndRelease();
    }
    m_helpBtn->setEnabled(false);
    // A reference and not a copy, as setCount must write the new number back to the counter that
    // belongs to this kind of request.
    int& requests = m_help.isStaminaHelp ? AllianceManager::getInstance()->staminaRequests
                                         : AllianceInfo::own().helpcount;
    setCount(requests, requests - 1);
    // The view's removeOneHelp takes this notice and reloads the table, which replaces the cells.
    // It therefore comes last, after all work on the members of this cell.
    post(helped, m_help.helpId);
}

// The view

AllianceHelpView* AllianceHelpView::create()
{
    return createWith<AllianceHelpView>(&AllianceHelpView::init);
}

// The notice is posted from the destructor, so it goes out however the view came to be closed.
AllianceHelpView::~AllianceHelpView()
{
    post("msg_popup_remove", "3");
}

bool AllianceHelpView::init()
{
    PopupBaseView::init();
    setIsHDPanel(true);
    useSheets(this, {8, 504});
    CCBLoadFile("AllianceHelpView", this, this);
    // Gives m_infoList its final height, which must be settled before the table is built inside
    // it.
    fitToWindow();

    // Both callbacks read m_helps at the time of the call: row i is m_helps[i]. Whoever adds or
    // erases entries has to call refresh, or the rows no longer match their indexes.
    m_table = ListView::in(
        m_infoList, byScreen(Size(620, 170), Size(1450, 330)), [this] { return m_helps.size(); },
        [this](int i)
        {
            auto* cell = AllianceHelpViewCell::create();
            cell->bind(m_helps[i]);
            return cell;
        });
    m_table->stopAtTop();
    CCCommonUtils::setButtonTitle(m_helpAll, localText("115079"));
    // Stays disabled until the first refresh finds something to answer.
    m_helpAll->setEnabled(false);
    m_tipTxt->setString(localText("115091"));
    m_tipTxt->setVisible(false);

    const bool isMember = player().isInAlliance();
    m_noAllianeNode->setVisible(!isMember);
    m_buttonNode->setVisible(isMember);
    if (isMember)
    {
        // Only the queue requests are asked for here. The stamina requests follow from updateData
        // or onListLost, and the wait sign stays until their turn is over.
        request(this, new AllianceShowHelpCommand)
            .orElse(&AllianceHelpView::onListLost)
            .then(&AllianceHelpView::updateData);
        m_loading.spinIn(m_infoList);
    }
    else
    {
        m_noAllianceTip->setString(localText("115096"));
        CCCommonUtils::setButtonTitle(m_btnJoin, localText("115068"));
    }
    observeOnStage(this, AllianceHelpViewCell::helped, &AllianceHelpView::removeOneHelp);
    observeOnStage(this, AllianceManager::newHelp, &AllianceHelpView::addOneHelp, Missed::forget);
    observeOnStage(this, AllianceManager::helpAnswered, &AllianceHelpView::updateHelpData);
    observeOnStage(this, StaminaAllianceHelpShowCommand::helpList, &AllianceHelpView::updateStaminaHelp);
    return true;
}

/** Title bar, list and button bar, one below the other. */
void AllianceHelpView::fitToWindow()
{
    const Size window = Director::shared()->getWinSize();
    // The lower edge of the title bar. In a window 900 high with a title bar of 80 and a button
    // bar of 100, top is 820 and the list gets 820 - 100 = 720.
    const float top = window.height - m_topNode->getContentSize().height;
    setContentSize(window);
    m_background->setContentSize(window);
    m_background->setPositionY(window.height);
    m_topNode->setPositionY(window.height);
    m_buttonNode->setPositionY(0);
    m_container->setPositionY(top);
    m_infoList->setContentSize(
        {m_infoList->getContentSize().width, top - m_buttonNode->getContentSize().height});
}

bool AllianceHelpView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_background, m_topNode, m_titleTxt, m_container, m_infoList, m_buttonNode, m_helpAll,
                 m_tipTxt, m_noAllianeNode, m_noAllianceTip, m_btnJoin, m_bgNode);
}

ControlHandler AllianceHelpView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("openJoinAlliance", &AllianceHelpView::openJoinAlliance)
        .does("onClickHellpAll", &AllianceHelpView::onClickHellpAll)
        .does("onHelpBtnClick", &AllianceHelpView::onHelpBtnClick);
}

void AllianceHelpView::onEnter()
{
    // Runs at each entry to the stage, not once like init, so the title mode of the HUD and the
    // title are set again when the view comes back.
    UIComponent::getInstance()->showPopupView(HudModes::ownTitle, true);
    PopupBaseView::onEnter();
    m_titleTxt->setString(localText("115077"));
}

// The list

void AllianceHelpView::askForStaminaRequests()
{
    // Both outcomes only take away the wait sign. The requests themselves reach updateStaminaHelp
    // by the helpList notice.
    request(this, new StaminaAllianceHelpShowCommand)
        .orElse(&AllianceHelpView::stopLoading)
        .then(&AllianceHelpView::stopLoading);
}

/** After a refusal the player knows that there is no list. */
void AllianceHelpView::onListLost(RefObject* result)
{
    // A result means that the server did answer, so the stamina requests are still worth asking
    // for and the wait sign stays for them. Without a result nothing more is sent.
    if (result)
        askForStaminaRequests();
    else
        m_loading.remove();
}

void AllianceHelpView::stopLoading(RefObject* /*result*/)
{
    m_loading.remove();
}

void AllianceHelpView::add(const AllianceHelp& help)
{
    // Unanswered requests keep their order of arrival, while the others are put in front, the
    // latest first. Adding own A, unanswered B and own C gives C, A, B.
    m_helps.insert(help.isUnanswered() ? m_helps.end() : m_helps.begin(), help);
}

int AllianceHelpView::countUnanswered() const
{
    return static_cast<int>(std::ranges::count_if(m_helps, &AllianceHelp::isUnanswered));
}

// To be called after each change to m_helps. The caller decides on canHelpAll, because stamina
// requests can count as answerable too and countUnanswered looks at isUnanswered alone.
void AllianceHelpView::refresh(bool canHelpAll)
{
    m_table->reloadData();
    m_tipTxt->setVisible(m_helps.empty());
    m_helpAll->setEnabled(canHelpAll);
}

void AllianceHelpView::updateData(RefObject* result)
{
    // Sent from here rather than from init, so that the stamina answer comes after m_helps has
    // been cleared below and its entries are not lost. It also goes out before the alliance check,
    // as its answer is what removes the wait sign.
    askForStaminaRequests();
    if (!player().isInAlliance())
        return;
    m_helps.clear();
    auto* reply = dynamic_cast<NetResult*>(result);
    for (const ValueDict* data : recordsOf(dynamic_cast<ValueArray*>(reply ? reply->getData() : nullptr)))
        add(AllianceHelp::forQueue(data));
    const int count = countUnanswered();
    // The list just received replaces whatever helpcount had reached by counting up and down.
    setCount(AllianceInfo::own().helpcount, count);
    refresh(count > 0);
}

// Takes a single request that came in while the view is open.
void AllianceHelpView::addOneHelp(RefObject* request)
{
    AllianceHelp help = AllianceHelp::forQueue(CCCommonUtils::castDict(request));
    // The state is set by the sender and not by the notice: a request from another member is still
    // to be answered, the player's own is not. This must precede add, which chooses the place in
    // the list by it.
    help.stats = help.senderId != player().uid ? AllianceHelp::unanswered : 0;
    add(help);
    refresh(countUnanswered() > 0);
}

/** The counts of the alliance's fights come under the same notice, without a list. */
void AllianceHelpView::updateStaminaHelp(RefObject* params)
{
    const ValueArray* requests = CCCommonUtils::castDict(params)->getArray("helps");
    // Without the array nothing changes, and the wait sign stays too, since this was not the
    // awaited list.
    if (!requests)
        return;
    m_loading.remove();
    if (!player().isInAlliance())
        return;
    // The notice carries the whole stamina list, so the former entries go first and none appears
    // twice. Queue requests stay as they are.
    std::erase_if(m_helps, [](const AllianceHelp& help) { return help.isStaminaHelp; });
    bool isAsked = false;
    for (const ValueDict* data : recordsOf(requests))
    {
        const AllianceHelp help = AllianceHelp::forStamina(data);
        const ValueArray* helpers = data->getArray("record");
        // The player's own request counts as helped, as he cannot answer it. Otherwise his uid is
        // looked for among the helpers in "record"; a request without that array has had none. A
        // match leaves the request out of the list.
        bool hasHelped = help.senderId == player().uid;
        for (int i = 0; helpers && i < helpers->count(); ++i)
            hasHelped = hasHelped || helpers->getText(i) == player().uid;
        if (hasHelped)
            continue;
        m_helps.push_back(help);
        isAsked = true;
    }
    refresh(isAsked || countUnanswered() > 0);
}

void AllianceHelpView::removeOneHelp(RefObject* helpId)
{
    if (!helpId)
        return;
    // An entry must match by id and still be unanswered, so the player's own request is not
    // removed by this notice. At most one entry goes, and an unknown id only leads to a refresh.
    const auto answered = std::ranges::find_if(m_helps, [id = textIn(helpId)](const AllianceHelp& help)
                                               { return help.helpId == id && help.isUnanswered(); });
    if (answered != m_helps.end())
        m_helps.erase(answered);
    refresh(countUnanswered() > 0);
}

void AllianceHelpView::updateHelpData(RefObject* params)
{
    const ValueDict* data = CCCommonUtils::castDict(params);
    if (!data->has("helpId"))
        return;
    const auto help = std::ranges::find(m_helps, data->getText("helpId"), &AllianceHelp::helpId);
    const int count = data->getInt("nowCount");
    // With an amount of 10, a count of 4 updates the row to 4/10. A count of 10 means that the
    // request is complete, so an unanswered one leaves the list.
    if (help != m_helps.end() && help->amount > count)
        help->currentHelp = count;
    else if (help != m_helps.end() && help->isUnanswered())
        m_helps.erase(help);
    refresh(countUnanswered() > 0);
    // No counter is changed here; the notice only tells listeners to look again.
    post(AllianceManager::helpNumChange);
}

// Handlers

void AllianceHelpView::onClickHellpAll(RefObject* /*sender*/, unsigned /*event*/)
{
    m_helpAll->setEnabled(!m_helps.empty());
    if (m_helps.empty())
        return;
    // The rows go at once, without waiting for the server to confirm.
    std::erase_if(m_helps, [](const AllianceHelp& help) { return help.isUnanswered(); });
    AllianceManager::getInstance()->sendHelpAllToServer();
    refresh(!m_helps.empty());
}

void AllianceHelpView::onHelpBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    CCCommonUtils::showHelpShiftSingleFAQ("45206");
}

void AllianceHelpView::openJoinAlliance(RefObject* /*sender*/, unsigned /*event*/)
{
    // The order matters: if the new panel were opened first, it would be closed along with the
    // others.
    PopupViewController::getInstance()->removeAllPopupView();
    openPanel(JoinAllianceView::create(11));
}
