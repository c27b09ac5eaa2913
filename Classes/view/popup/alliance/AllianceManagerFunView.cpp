/*
 * Opens a bubble of round-the-picture actions for one alliance member or applicant and carries out
 * the one that is touched. The picture flies in from m_start; then refresh chooses the buttons by
 * both players' ranks, and place puts each into a numbered slot and records it in m_shown.
 * ccTouchEnded looks the touch up there and run starts the action, often with a question first and
 * a server request after it. Replies may arrive when the bubble has left the screen, so the
 * handlers change the member or post a notice for the list. Slots count from 1, but m_node and its
 * sister arrays from 0.
 */
#include "view/popup/alliance/AllianceManagerFunView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/AllianceAdminCommands.h"
#include "Net/command/AllianceJoinCommands.h"
#include "Net/command/AllianceTerritoryCommands.h"
#include "Net/command/KingdomCommands.h"
#include "controller/AllianceManager.h"
#include "controller/ChatController.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/ParticleController.h"
#include "controller/PopupViewController.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"
#include "engine/action/CombinedActions.h"
#include "engine/action/IntervalActions.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/ItemId.h"
#include "model/ServerTime.h"
#include "model/ToolInfo.h"
#include "scene/cropscene/ShownCity.h"
#include "view/popup/alliance/AllianceApplyMessageView.h"
#include "view/popup/alliance/AllianceOrderView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/popup/lord/RoleInfoView.h"
#include "view/popup/mail/MailWritePopUpView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Particles.h"
#include "view/shapes/PlayerTexts.h"
#include "view/shapes/Request.h"

namespace
{
using Do = AllianceButtonState;

constexpr int touchAreaTag = 88; // in each slot
constexpr int leaderRank = AllianceInfo::leaderRank;

int priceOfLeadership()
{
    return GlobalData::shared()->allianceCosts[5];
}

/** The member ranks that a manager of that rank may raise, lower and kick, before his rights are asked. */
bool isWithinReach(RankType right, int viewer, int member)
{
    // The leader raises anybody but the rank next below his own, for which there is the transfer,
    // and lowers anybody but rank 1.
    if (viewer == leaderRank)
        return right == RankType::rankUp     ? member != leaderRank - 1
               : right == RankType::rankDown ? member != 1
                                             : true;
    // Rank 4 kicks up to 3, raises up to 2 and lowers 2 and 3. Rank 3 kicks up to 2, raises 1 and
    // lowers 2. Rank 2 can just kick rank 1. Thus nobody is raised to the viewer's own rank or
    // lowered to 0, which marks an applicant.
    if (right == RankType::kick)
        return viewer >= 2 && member <= viewer - 1;
    if (viewer != 3 && viewer != 4)
        return false;
    return right == RankType::rankUp ? member <= viewer - 2 : member >= 2 && member <= viewer - 1;
}
} // namespace

AllianceManagerFunView* AllianceManagerFunView::create(AllianceInfoMember* member, const Point& start,
                                                       bool /*unused*/)
{
    return createWith<AllianceManagerFunView>(&AllianceManagerFunView::init, member, start);
}

bool AllianceManagerFunView::init(AllianceInfoMember* member, const Point& start)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    setModelLayerOpacity(220);
    // Both are stored before flyIn, which takes the picture and its starting point from them.
    m_member = member;
    m_start = start;
    // Away from the map the bubble loads this world sheet itself and gives it back when it is
    // cleaned up. On the map it does neither.
    if (!shownMap())
    {
        static constexpr const char* worldSheets = "World/World_%d.plist";
        static constexpr int sheet = 2;
        CCLoadSprite::doResourceByPathIndex(worldSheets, sheet, true);
        setCleanFunction([] { CCLoadSprite::doResourceByPathIndex(worldSheets, sheet, false); });
    }
    loadLayout(this, "AllianceManagerFunView");

    for (Node* badge : {m_rankUp.operator->(), m_rankDown.operator->()})
        badge->setVisible(false);
    // Slots 9 and 10, the throne and the gift, are left out because showKingChoice and showGift
    // switch them on and off.
    for (int slot = 1; slot <= slots; ++slot)
        if (slot != 9 && slot != 10)
            m_node[slot - 1]->setVisible(false);
    showBadge(m_rankUp, member->getRank());
    showBadge(m_rankDown, member->getRank());

    touchesOnStage(this, 1, Swallow::yes);
    observeOnStage(this, AllianceTerritoryCheckIfStorageCommand::received,
                   &AllianceManagerFunView::checkIfStorage);
    flyIn();
    return true;
}

Point AllianceManagerFunView::startInIcon()
{
    // m_start is converted anew at each call, and the flight back uses the same point as the
    // flight in.
    return m_icon->convertToNodeSpace(m_start);
}

void AllianceManagerFunView::flyIn()
{
    m_picture = CCLoadSprite::createSprite(m_member->getPic());
    m_picture->setScale(0.8f);
    m_picture->setPosition(startInIcon());
    m_icon->addChild(m_picture);
    // The move ends after 0.1 + 0.35 s and the scaling after 0.05 + 0.4 s, both at 0.45 s. Then
    // playFadeIn brings the buttons; until then m_shown is empty and no action can be hit.
    m_picture->runAction(Sequence::create(DelayTime::create(0.1f), MoveTo::create(0.35f, {0, 0}),
                                          VoidCallback::create(this, &AllianceManagerFunView::playFadeIn)));
    m_picture->runAction(Sequence::create(DelayTime::create(0.05f), ScaleTo::create(0.4f, 1.3f)));
}

// Bindings

bool AllianceManagerFunView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_icon, m_clickNode, m_nameTxt)
        .asFamily("m_node", m_node)
        .asFamily("m_btnNode", m_btnNode)
        .asFamily("m_nameText", m_nameText)
        .asFamily("m_nodeClick", m_nodeClick)
        .MEMBERS(m_parNode, m_parNode2, m_rankUp, m_rankDown);
}

ControlHandler AllianceManagerFunView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickConfirm", &AllianceManagerFunView::onClickConfirm)
        .does("onClickCancel", &AllianceManagerFunView::onClickCancel);
}

void AllianceManagerFunView::onExit()
{
    post(AllianceManager::viewClosed);
    PopupBaseView::onExit();
}

// The buttons

bool AllianceManagerFunView::isAlly() const
{
    // Being in an alliance is asked first, or two players without one would pass as allies by
    // their equal empty ids.
    return player().isInAlliance() && m_member->getAllianceId() == player().getAllianceId();
}

bool AllianceManagerFunView::isSelf() const
{
    return player().isInAlliance() && m_member->getUid() == player().uid;
}

/** The leader of the alliance that has won the throne may give it away, for a while. */
bool AllianceManagerFunView::mayChooseKing() const
{
    // shanRangSuccess sets relinquishEndTime to 0, which makes this false from then on.
    return m_member->getAllianceId() == player().getAllianceId() && AllianceInfo::own().rank == leaderRank &&
           player().relinquishEndTime > WorldController::getInstance()->getTime();
}

void AllianceManagerFunView::refresh()
{
    // Everything is gathered anew, since place adds to m_shown and old entries would otherwise
    // stay touchable beside the new ones.
    m_gathered.clear();
    m_shown.clear();
    m_rankUp->setVisible(m_member->getRank() >= 1);
    m_rankDown->setVisible(m_member->getRank() >= 1);
    for (int slot = 1; slot <= slots; ++slot)
        if (slot != 9 && slot != 10)
            m_node[slot - 1]->setVisible(false);
    m_nameTxt->setString(plainLine(m_member->getName()));

    // Rank 0 is someone who has applied but is no member yet; none of the rank buttons fit him.
    if (m_member->getRank() == 0)
        return showApplicant();
    if (isSelf())
        return showKingChoice(mayChooseKing());

    const bool ally = isAlly();
    // At -1 each of the rank tests below fails, so a stranger gets mail and, if the player owns
    // one, a gift, but nothing to manage him with.
    const int rank = ally ? AllianceInfo::own().rank : -1; // who is no ally is not managed
    place(ally ? 2 : 3, {"allianceFunMail.png", "115107", Do::mail});
    if (rank > 2)
        place(1, {"tile_pop_icon22.png", "115285", Do::teleportInvitation});
    gatherButtons(rank);
    placeGathered();
    showKingChoice(!GlobalData::shared()->crossKingdomFight && mayChooseKing());
    showGift();
    if (rank > 3 && m_member->getRank() < leaderRank && CCCommonUtils::isTestPlatformAndServer("al_order"))
        place(11, {"al_order_icon.png", "115429", Do::leaderOrder});
}

Sprite* AllianceManagerFunView::place(int slot, const Button& button)
{
    const int i = slot - 1;
    // refresh calls place again for the same slot, and the new icon would lie on top of the old
    // one without this.
    m_btnNode[i]->removeAllChildren();
    Sprite* icon = CCLoadSprite::createSprite(button.icon);
    m_btnNode[i]->addChild(icon);
    m_nameText[i]->setString(localText(button.captionId));
    m_node[i]->setVisible(true);
    setButtonState(m_node[i], button.action);
    return icon;
}

void AllianceManagerFunView::setButtonState(Node* slot, AllianceButtonState action)
{
    // ccTouchEnded goes through the entries in this order and takes the first that is hit.
    m_shown.push_back({slot, action});
}

void AllianceManagerFunView::showApplicant()
{
    place(1, {"tile_pop_icon2.png", "108552", Do::profile});
    place(2, {"mail_01.png", "105513", Do::mail});
    place(3, {"accpet_in_alliance.png", "115044", Do::acceptApplication});
    place(4, {"alliance_refuse.png", "115045", Do::refuseApplication});
    Sprite* message = place(7, {"icon_al_applymessage.png", "115502", Do::applicationMessage});
    // The button is grey without a message but can still be touched; showMessage then says that
    // there is none.
    if (m_member->getApplyMessage().empty())
        CCCommonUtils::setSpriteGray(message, true);
}

void AllianceManagerFunView::gatherButtons(int viewerRank)
{
    // On the leader's bubble, ranks from 2 up to the one below him are offered to take his place.
    // The leader himself gets the transfer instead, so the two do not appear together.
    if (m_member->getRank() == leaderRank && viewerRank != leaderRank && viewerRank > 1)
        m_gathered.push_back({"allianceTranLeader.png", "115251", Do::leaderReplacement});
    if (viewerRank == leaderRank)
        m_gathered.push_back({"allianceTranLeader.png", "115108", Do::leaderTransfer});
    for (const RankType right : {RankType::rankUp, RankType::rankDown, RankType::kick})
        if (isWithinReach(right, viewerRank, m_member->getRank()))
            addButton(right, viewerRank);
}

void AllianceManagerFunView::addButton(RankType right, int viewerRank)
{
    // The second of two filters: isWithinReach has compared the ranks, and this asks whether the
    // viewer's rank holds the right at all.
    if (!AllianceManager::getInstance()->checkRight(right, viewerRank))
        return;
    if (right == RankType::rankUp)
        m_gathered.push_back({"AllianceUpRank.png", "115109", Do::rankUp});
    else if (right == RankType::rankDown)
        m_gathered.push_back({"allianceDownRank.png", "115110", Do::rankDown});
    else if (right == RankType::kick)
        m_gathered.push_back({"alliacne_kickOut.png", "115111", Do::kick});
}

/** Below the mail, as near the middle as their number allows. */
void AllianceManagerFunView::placeGathered()
{
    // One button goes to slot 7, two to 6 and 7, three to 6 to 8, four to 5 to 8. Four is the most
    // that gatherButtons can collect, for a leader looking at a middle rank. A fifth would read
    // past this table and run into slot 9.
    static constexpr int firstSlots[] = {0, 7, 6, 6, 5};
    int slot = firstSlots[m_gathered.size()];
    for (const Button& button : m_gathered)
        place(slot++, button);
}

void AllianceManagerFunView::showKingChoice(bool shown)
{
    // Hiding the node is enough to disable the button, because ccTouchEnded skips slots that are
    // not visible.
    m_node[8]->setVisible(shown);
    if (shown)
        place(9, {"icon_216000.png", "110016", Do::kingChoice});
}

void AllianceManagerFunView::showGift()
{
    auto& tools = ToolController::getInstance()->m_toolInfos;
    const auto gift = tools.find(ItemId::gift);
    const bool isOwned = gift != tools.end() && gift->second.getCNT() > 0;
    m_node[9]->setVisible(isOwned);
    if (isOwned)
        CCCommonUtils::setSpriteMaxSize(place(10, {"item012.png", "104366", Do::gift}), 80);
}

void AllianceManagerFunView::showBadge(Sprite* badge, int rank)
{
    // Rank 3 shows icon_Alliance_03.png. Rank 0 has no badge, and the sprite keeps its former
    // picture.
    if (badge && rank > 0)
        badge->setDisplayFrame(
            CCLoadSprite::loadResource(CCCommonUtils::format("icon_Alliance_0%d.png", rank)));
}

// Touches

bool AllianceManagerFunView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // Each touch is claimed, wherever it lies; otherwise ccTouchEnded would not be called and a
    // touch outside could not close the bubble.
    return true;
}

void AllianceManagerFunView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // While the bubble fades out and the picture flies back, touches are swallowed without effect.
    if (m_isClosing)
        return;
    // The loop is left together with run, which may close the bubble, so nothing here is read
    // after it.
    for (const ShownSlot& slot : m_shown)
    {
        Node* area = slot.node->getChildByTag(touchAreaTag);
        if (area && area->isVisible() && slot.node->isVisible() && isTouchInside(area, touch))
            return run(slot.action);
    }
    // A touch on the bubble that hits no button changes nothing, and one beside it closes the
    // bubble.
    if (isTouchInside(m_clickNode, touch))
        return;
    playFadeOut();
    m_isClosing = true;
    m_node[8]->setVisible(false);
    m_node[9]->setVisible(false);
}

void AllianceManagerFunView::run(AllianceButtonState action)
{
    // Several actions call remove and read m_member afterwards, so the bubble has to live until
    // the action is done.
    const KeepAlive alive(this);
    const int rank = m_member->getRank();
    switch (action)
    {
    case Do::mail:
        return sendMail();
    case Do::gift:
        return sendGift();
    case Do::applicationMessage:
        return showMessage();
    case Do::acceptApplication:
        return decide(true);
    case Do::refuseApplication:
        return decide(false);
    case Do::leaderOrder:
        return openOrders();
    case Do::rankUp:
        // This rank is for the question alone; upRankFun reads the member's rank again after the
        // yes.
        return askForRank(rank + 1, &AllianceManagerFunView::upRankFun);
    case Do::rankDown:
        return askForRank(rank - 1, &AllianceManagerFunView::downRankFun);
    case Do::kick:
        return askToKick();
    case Do::leaderReplacement:
        return askToReplaceLeader();
    case Do::leaderTransfer:
        return ask(named("115112"), &AllianceManagerFunView::leaderTransFun);
    case Do::kingChoice:
        return ask(named("110017"), &AllianceManagerFunView::shanRang1);
    case Do::profile:
    {
        const std::string uid = m_member->getUid();
        remove(); // first: the profile opens only where it was asked for
        return RoleInfoView::createInfoByUid(uid);
    }
    case Do::teleportInvitation:
        YesNoDialog::show(localText("115287"),
                          VoidCallback::create(this, &AllianceManagerFunView::inviteTeleport));
    }
}

void AllianceManagerFunView::remove()
{
    closeSelf();
}

void AllianceManagerFunView::ask(const std::string& question, Handler<> onYes)
{
    YesNoDialog::showVariableTitle(question, VoidCallback::create(this, onYes), localText("confirm"));
}

std::string AllianceManagerFunView::named(const char* textId) const
{
    return textWithNames(textId, {plainLine(m_member->getName())});
}

/** In the alliance's chat. The others hear of something only once it is true. */
void AllianceManagerFunView::announce(const char* textId, const std::vector<std::string>& words)
{
    constexpr int allianceNotice = 2; // the kind of line
    const std::string line = textWithNames(textId, words) + "  (" + localText("115181") + ")";
    // The words travel apart from the finished line too, in the same order. RankOrder calls this
    // without a view, so it has to stay static.
    ValueArray* arguments = ValueArray::create();
    for (const std::string& word : words)
        arguments->add(word);
    ChatController::getInstance()->sendCountryChat(line.c_str(), ChatInfo::allianceChat, allianceNotice, "",
                                                   textId, arguments);
}

// Anybody

void AllianceManagerFunView::sendMail()
{
    // m_member can still be read after this because run holds the bubble.
    remove();
    MailController::getInstance()->openMailDialogViewFirst(m_member->getName(), m_member->getUid(), "", 0);
}

void AllianceManagerFunView::sendGift()
{
    remove();
    PopupViewController::getInstance()->addPopupInViewWithAnim(
        MailWritePopUpView::createWithGift(m_member->getName(), -1, ItemId::gift));
}

// An applicant

void AllianceManagerFunView::showMessage()
{
    const std::string message = m_member->getApplyMessage();
    if (message.empty())
        CCCommonUtils::flyHint("", "", localText("115503"), 3, 0, true);
    else
        openPopup(AllianceApplyMessageView::create(message));
}

void AllianceManagerFunView::decide(bool accepts)
{
    const std::string uid = m_member->getUid();
    // The request goes out before the bubble is removed, and the handlers read m_member when the
    // reply comes.
    if (accepts)
        request(this, new AcceptAllianceApplyCommand(uid, "")).then(&AllianceManagerFunView::accepted);
    else
        request(this, new RefuseAllianceApplyCommand(uid, "")).then(&AllianceManagerFunView::refused);
    remove();
}

void AllianceManagerFunView::accepted(ValueDict* /*params*/)
{
    post(AllianceManager::applicantAccepted, m_member->getUid());
}

void AllianceManagerFunView::refused(ValueDict* /*params*/)
{
    post(AllianceManager::memberChange, m_member->getUid());
}

// Orders and invitations

void AllianceManagerFunView::openOrders()
{
    GameController::callQMApi("action=alOrder_open_m");
    openPopup(AllianceOrderView::create(m_member->getUid()));
}

void AllianceManagerFunView::inviteTeleport()
{
    constexpr int noTile = -1;
    AllianceManager::getInstance()->startInviteTeleport(m_member->getUid(), m_member->getAllianceId(),
                                                        noTile);
    remove();
}

// Ranks

void AllianceManagerFunView::askForRank(int rank, Handler<> onYes)
{
    // The question names this rank and stands for it: raising 2 to 3 is about a member of rank 2,
    // and once he has another rank the question no longer holds.
    const int old = m_member->getRank();
    YesNoDialog* question = YesNoDialog::showVariableTitle(
        textWithNames("115114", {plainLine(m_member->getName()), std::to_string(old), std::to_string(rank)}),
        VoidCallback::create(this, onYes), localText("confirm"));
    // The member is captured by itself, so the check does not depend on the bubble.
    if (question) // another officer may be quicker
        question->about([member = m_member, old] { return member->getRank() == old; });
}

/** The player sees the new rank at once, and the former one again when the server has not agreed. */
class AllianceManagerFunView::RankOrder : public RefObject
{
public:
    // m_former is read from m_member, so m_member has to be declared before it. The order must
    // also be built before the new rank is set, or both ranks would be the same.
    RankOrder(AllianceManagerFunView* bubble, int rank)
        : m_bubble(bubble), m_member(bubble->m_member), m_former(m_member->getRank()), m_rank(rank)
    {
    }
    void succeeded(RefObject* /*result*/)
    {
        announce(m_rank > m_former ? "115184" : "115185",
                 {m_member->getName(), std::to_string(m_former), std::to_string(m_rank)});
    }
    void failed(RefObject* /*result*/)
    {
        // If his rank has moved on, this failure must not undo it: after orders from 2 to 3 and
        // from 3 to 4, a failure of the first finds 4 and leaves it.
        if (m_member->getRank() != m_rank)
            return;
        m_member->setRank(m_former);
        // The rank is put back in any case, but badges and buttons just while the bubble is on the
        // screen.
        if (m_bubble->isRunning())
        {
            m_bubble->showBadge(m_bubble->m_rankUp, m_former);
            m_bubble->showBadge(m_bubble->m_rankDown, m_former);
            m_bubble->refresh();
        }
        post(AllianceManager::memberChange, ValueDict::create()); // the list sorts by rank
    }

private:
    CCSafeObject<AllianceManagerFunView> m_bubble;
    CCSafeObject<AllianceInfoMember> m_member;
    int m_former;
    int m_rank;
};

void AllianceManagerFunView::changeRank(int rank)
{
    // Each order is an object of its own and remembers its own former rank, so two quick orders do
    // not mix up theirs. release gives back the reference from new, while the safe pointer keeps
    // another.
    const CCSafeObject<RankOrder> order = new RankOrder(this, rank);
    order->release();
    request(order, new SetAllianceRankCommand(m_member->getUid(), rank))
        .orElse(&RankOrder::failed)
        .then(&RankOrder::succeeded);
    // Set after the order has noted the former rank, and before the reply, so that refresh already
    // offers the buttons for the new one.
    m_member->setRank(rank);
}

void AllianceManagerFunView::upRankFun()
{
    const int old = m_member->getRank();
    changeRank(old + 1);
    // m_rankUp carries the higher of the two ranks and m_rankDown the lower, in both directions: 2
    // to 3 and 3 to 2 each show 3 and 2.
    showBadge(m_rankUp, old + 1);
    showBadge(m_rankDown, old);
    refresh();
    addParticle();
    playTimeline("Up");
    // A second raise within 0.55 s starts the wait for the crowns anew.
    unschedule(&AllianceManagerFunView::rUpAni);
    scheduleOnce(&AllianceManagerFunView::rUpAni, 0.55f);
}

void AllianceManagerFunView::downRankFun()
{
    const int old = m_member->getRank();
    changeRank(old - 1);
    // The buttons depend on the rank, so a member lowered to 1, for example, loses the one for
    // lowering.
    refresh();
    showBadge(m_rankUp, old);
    showBadge(m_rankDown, old - 1);
    playTimeline("Down");
    unschedule(&AllianceManagerFunView::rDownAni);
    scheduleOnce(&AllianceManagerFunView::rDownAni, 0.5f);
}

void AllianceManagerFunView::leaderTransFun()
{
    // The badge shows the leader's rank before the reply, but the member's own rank waits for
    // leaderTransSuccess. That is why leaderTransFailed can restore both badges from it.
    showBadge(m_rankUp, leaderRank);
    showBadge(m_rankDown, m_member->getRank());
    playTimeline("Up");
    addParticle();
    unschedule(&AllianceManagerFunView::rUpAni);
    scheduleOnce(&AllianceManagerFunView::rUpAni, 0.5f);
    request(this, new AllianceLeaderTransCommand(m_member->getUid()))
        .orElse(&AllianceManagerFunView::leaderTransFailed)
        .then(&AllianceManagerFunView::leaderTransSuccess);
}

void AllianceManagerFunView::leaderTransSuccess(RefObject* /*result*/)
{
    showBadge(m_rankUp, leaderRank); // a second order, which was dropped, has taken it back
    m_member->setRank(leaderRank);
    refresh();
}

void AllianceManagerFunView::leaderTransFailed(RefObject* /*result*/)
{
    showBadge(m_rankUp, m_member->getRank());
    showBadge(m_rankDown, m_member->getRank());
}

// Kicking

void AllianceManagerFunView::askToKick()
{
    if (YesNoDialog::refuseAbroad())
        return;
    // The answer arrives as a notice and not as a reply to this bubble; the flag tells
    // checkIfStorage that one is awaited.
    m_asksStorage = true;
    (new AllianceTerritoryCheckIfStorageCommand(m_member->getUid()))->sendAndRelease();
}

void AllianceManagerFunView::checkIfStorage(RefObject* notice)
{
    const int answer = AllianceTerritoryCheckIfStorageCommand::answerFor(m_member->getUid(), notice);
    // An answer below 0 is passed over first and leaves the flag set. The first fitting answer
    // clears it, so a repeated notice does not ask the player twice.
    if (answer < 0 || !std::exchange(m_asksStorage, false))
        return;
    // With 1 the player has to confirm twice, through secondConfirm; with 0 the first yes is
    // enough.
    if (answer == 1)
        ask(named("115041"), &AllianceManagerFunView::secondConfirm);
    else if (answer == 0)
        ask(named("115041"), &AllianceManagerFunView::kickOutFun);
}

/** He has resources in the warehouse. */
void AllianceManagerFunView::secondConfirm()
{
    ask(localText("115462"), &AllianceManagerFunView::kickOutFun);
}

/** Members whom a reply has taken off the count, so that several may be expelled at once. */
static int uncounted = 0;

void AllianceManagerFunView::kickOutFun()
{
    auto* command = new AllianceKickMemberCommand();
    command->putParam("playerId", m_member->getUid());
    // With 10 members, two kicks sent together both note 10. The first reply finds 10 + 0 and
    // leaves 9 with uncounted at 1; the second finds 9 + 1 and leaves 8.
    m_membersBefore = AllianceInfo::own().curMember + uncounted;
    request(this, command).then(&AllianceManagerFunView::kickedOut); // which keeps the bubble
    remove();
}

void AllianceManagerFunView::kickedOut(RefObject* /*result*/)
{
    announce("115187", {m_member->getName()});
    int& members = AllianceInfo::own().curMember;
    // If a push has made it 9 while uncounted is still 0, the sum is not 10 and the member is not
    // taken off again.
    if (members + uncounted == m_membersBefore) // else a push has told it before the reply
    {
        members = std::max(members - 1, 1);
        ++uncounted;
    }
    post(AllianceManager::memberChange, m_member->getUid());
}

// Taking the place of a leader who stays away

void AllianceManagerFunView::askToReplaceLeader()
{
    constexpr int day = 86400;
    constexpr int patience = 6; // days
    // The offline time is in milliseconds, and the division drops part days: 6 days and 23 hours
    // give 6, which is not enough, so the leader has to be away for 7 full days.
    const int days = secondsSince(m_member->getOffLineTime() / 1000) / day;
    const bool isGone = !m_member->getOnline() && days > patience;
    YesNoDialog* dialog = YesNoDialog::showButtonAndGold(
        localText(isGone ? "115254" : "115252", {CC_ITOA(priceOfLeadership())}),
        VoidCallback::create(this, &AllianceManagerFunView::replaceLeaderFun), localText("115251"),
        priceOfLeadership(), "");
    // The dialog opens in both cases, with a text that fits, but the yes works only if the leader
    // has been gone long enough.
    if (dialog)
        dialog->setYesEnabled(isGone);
}

void AllianceManagerFunView::replaceLeaderFun()
{
    // Gold is checked after the yes, just before the request.
    if (!hasGold(priceOfLeadership()))
        return;
    request(this, new AllianceLeaderReplaceCommand())
        .waitOnScreen()
        .then(&AllianceManagerFunView::replaceSuccess);
}

void AllianceManagerFunView::replaceSuccess(ValueDict* params)
{
    hint("115255");
    // The former leader drops to rank 1, and the notice below tells the same rank to those who
    // observe leaderChange.
    m_member->setRank(1);
    AllianceInfo::own().updateAllianceInfo(params->dict("alliance"));
    // The notice about resources goes out only if the reply held a new amount of gold.
    if (params->read("gold", player().gold))
        post(ResourceInfo::resourcesUpdate);
    ValueDict* change = ValueDict::create();
    change->set("rank", 1);
    change->set("playerId", m_member->getUid());
    post(AllianceManager::leaderChange, change);
    remove();
}

// The throne

void AllianceManagerFunView::shanRang1()
{
    // Giving away the throne takes two questions; the request is sent after the second yes.
    ask(named("110018"), &AllianceManagerFunView::shanRang2);
}

void AllianceManagerFunView::shanRang2()
{
    request(this, new KingdomKingChooseCommand(m_member->getUid()))
        .waitOnScreen()
        .then(&AllianceManagerFunView::shanRangSuccess);
}

void AllianceManagerFunView::shanRangSuccess(RefObject* /*result*/)
{
    m_node[8]->setVisible(false);
    // A time of 0 lies in the past, so mayChooseKing refuses and a later refresh does not bring
    // the button back.
    player().relinquishEndTime = 0;
}

// Effects

void AllianceManagerFunView::addParticle()
{
    static constexpr struct
    {
        const char* prefix;
        Point place;
    } lights[] = {{"Spotlight_", {0, 200}},        {"Spotlight_Glow_", {0, -15}},
                  {"Spotlight_L_1_", {-320, 200}}, {"Spotlight_L_2_", {-160, 200}},
                  {"Spotlight_R_1_", {320, 200}},  {"Spotlight_R_2_", {160, 200}}};
    // The lights of an earlier raise are dropped, and their batches with them, or new lights would
    // join batches that are no longer on the screen.
    m_batches.clear();
    m_parNode->removeAllChildren();
    for (const auto& [prefix, place] : lights)
        if (SelfParticle* light = ParticleController::createParticle(prefix + std::string("2")))
        {
            light->setPosition(place);
            addParticleToBatch(light);
        }
    // Without this the timer of an earlier raise could put the new lights out before their 2
    // seconds are over.
    unschedule(&AllianceManagerFunView::removeParticle);
    scheduleOnce(&AllianceManagerFunView::removeParticle, 2);
}

void AllianceManagerFunView::addParticleToBatch(SelfParticle* particle)
{
    const BlendFunc blend = particle->getBlendFunc();
    // A batch draws its particles with one blending, so a light joins just a batch with the same
    // one and otherwise opens its own.
    for (size_t i = m_batches.size(); i-- > 0;)
        if (m_batches[i]->getBlendFunc() == blend)
            return m_batches[i]->addChild(particle);
    ParticleBatchNode* batch = ParticleController::createParticleBatch();
    // Without a batch the light is left out, and the raise goes on without it.
    if (!batch)
        return;
    m_parNode->addChild(batch);
    batch->addChild(particle);
    m_batches.push_back(batch);
}

void AllianceManagerFunView::removeParticle(float /*seconds*/)
{
    m_batches.clear();
    m_parNode->removeAllChildren();
    // The crowns lie in their own node, which addParticle does not clear when it starts.
    m_parNode2->removeAllChildren();
}

void AllianceManagerFunView::addCrowns(const char* prefix, int count, const Point& place)
{
    addParticles(m_parNode2, prefix, count, place);
}

void AllianceManagerFunView::rUpAni(float /*seconds*/)
{
    addCrowns("CrownUp_", 8, {20, 0});
}

void AllianceManagerFunView::rDownAni(float /*seconds*/)
{
    addCrowns("Crown_", 4, {0, -35});
}

// Opening and closing

void AllianceManagerFunView::playFadeIn()
{
    // The buttons have to be in place before the timeline fades them in.
    refresh();
    playTimeline("FadeIn");
}

void AllianceManagerFunView::playFadeOut()
{
    playTimeline("FadeOut");
    scheduleOnce(&AllianceManagerFunView::playFadeOutFinish, 0.12f);
}

void AllianceManagerFunView::playFadeOutFinish(float /*seconds*/)
{
    // Stops a flight in that is still under way; its last step, playFadeIn, would bring the
    // buttons back while the bubble closes.
    m_picture->stopAllActions();
    // The picture needs 0.05 + 0.4 s to get back and waits 0.05 s more. With the 0.12 s of fading
    // before it, the bubble closes about 0.62 s after the touch.
    m_picture->runAction(Sequence::create(DelayTime::create(0.05f), MoveTo::create(0.4f, startInIcon()),
                                          DelayTime::create(0.05f),
                                          VoidCallback::create(this, &AllianceManagerFunView::close)));
    m_picture->runAction(Sequence::create(DelayTime::create(0.05f), ScaleTo::create(0.4f, 0.4f)));
}

void AllianceManagerFunView::close()
{
    remove();
}

// The layout's own buttons close at once, without the fading and the flight back that follow a
// touch beside the bubble.
void AllianceManagerFunView::onClickConfirm(RefObject* /*sender*/, unsigned /*event*/)
{
    remove();
}

void AllianceManagerFunView::onClickCancel(RefObject* /*sender*/, unsigned /*event*/)
{
    remove();
}
