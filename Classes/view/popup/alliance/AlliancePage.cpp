/*
 * Shows one alliance and lets the player join, apply, withdraw, write to the leader, or look at
 * members and comments. init() takes the record, load() binds the layout, and onEnter() fills in
 * the texts. A membership button sends a request that locks it; the reply's handler updates
 * isApplied in the record and swaps the visible buttons. Derived pages supply the introduction,
 * the first state of the buttons and the checks before an action.
 */
#include "view/popup/alliance/AlliancePage.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/ParticleFireAni.h"
#include "Net/command/AllianceCommentCommands.h"
#include "Net/command/AllianceJoinCommands.h"
#include "controller/AllianceManager.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/ParticleController.h"
#include "controller/PopupViewController.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/draw/NineSprite.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/AllianceFlagPar.h"
#include "view/popup/alliance/AllianceInfoMembersView.h"
#include "view/popup/chat/ChatView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/PlayerTexts.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

namespace
{
constexpr int openToAll = 1; // "recruit"
// Base of the child tags by which removeBtnPar() finds what addBtnPar() added: 8000 for the frame,
// 8011 to 8044 for the flames.
constexpr int fireTag = 8000;
constexpr int fireSides = 4;
constexpr int firesOfSide = 4;
} // namespace

AlliancePage::AlliancePage() = default;
AlliancePage::~AlliancePage() = default;

bool AlliancePage::init(AllianceInfo* alliance)
{
    if (!alliance)
        return false;
    PopupBaseView::init();
    m_alliance = alliance;
    setIsHDPanel(true);
    useSheets(this, {205, 7});
    touchesOnStage(this, 3, Swallow::no);
    return true;
}

// Needs init() first, because it reads m_alliance. loadLayout() binds the members, so it precedes
// every use of them here.
void AlliancePage::load(const char* layout)
{
    loadLayout(this, layout);
    setTitleName(localText("115025"));
    m_allianceIcon->removeAllChildren();
    m_allianceIcon->addChild(AllianceFlagPar::create(m_alliance->getAllianceIcon()));
    // A node can have one parent only, so each holder gets its own animation.
    for (const auto& holder : {m_fireNode1, m_fireNode2})
        holder->addChild(ParticleFireAni::create());
    CCCommonUtils::setButtonTitle(m_applyBtn, localText("115019"));
    CCCommonUtils::setButtonTitle(m_joinAlliance, localText("115020"));
    CCCommonUtils::setButtonTitle(m_rovkeBtn, localText("115021"));
    // The language field is itself a text key; an empty one falls back to "115600".
    m_language->setString(localText(m_alliance->language.empty() ? "115600" : m_alliance->language));
    // Comes last, so that the derived page finds the buttons bound and titled.
    showMembershipButtons();
}

bool AlliancePage::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_viewBg, m_allianceIcon, m_nameTxt, m_leaderTxt, m_membersTxt, m_powerTxt, m_language,
                 m_funList, m_textNode, m_announceTxt, m_bottomNode, m_joinAlliance, m_applyBtn, m_rovkeBtn,
                 m_btnMail, m_btnMember, m_btnComment, m_fireNode1, m_fireNode2);
}

ControlHandler AlliancePage::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("joinAlliacne", &AlliancePage::joinAlliacne)
        .does("applyAlliacne", &AlliancePage::applyAlliacne)
        .does("revokeAlliacne", &AlliancePage::revokeAlliacne)
        .does("onMailClick", &AlliancePage::onMailClick)
        .does("onMemberClick", &AlliancePage::onMemberClick)
        .does("onCommentClick", &AlliancePage::onCommentClick);
}

// The texts are set here and not in load(), so they are read afresh from the record each time the
// page enters the stage.
void AlliancePage::onEnter()
{
    PopupBaseView::onEnter();
    loadSheets({7});
    initFun();
    // The finder does not ask the player to join again.
    player().joinAllianceRequested = true;
}

bool AlliancePage::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    // Claims the touch, but the Swallow::no given in init() lets other listeners have it too.
    return true;
}

void AlliancePage::initFun()
{
    const AllianceInfo& alliance = *m_alliance;
    m_nameTxt->setString(plainLine("(" + alliance.abbr + ") " + alliance.name));
    m_membersTxt->setString(std::to_string(alliance.curMember) + "/" +
                            std::to_string(alliance.getSelfAllianceNum()));
    m_leaderTxt->setString(plainLine(textWithNames("115015", {alliance.leaderName})));
    m_powerTxt->setString(CC_CMDITOAL(alliance.fightpower));
    showIntroduction();
    CCCommonUtils::setButtonTitle(m_btnMail, localText("115026"));
    CCCommonUtils::setButtonTitle(m_btnMember, localText("115027"));
    CCCommonUtils::setButtonTitle(m_btnComment, localText("115929"));
}

/** Once the list's place has its size. */
void AlliancePage::addIntroduction()
{
    m_scrollView = ScrollView::create(m_funList->getContentSize());
    m_scrollView->setDirection(ScrollDirection::vertical);
    m_scrollView->setTouchPriority(3);
    m_funList->addChild(m_scrollView, 10000);
    m_textNode->setPositionY(0);
    // removeFromParent() drops the parent's reference, so this pointer keeps the node alive until
    // the scroll view has taken it.
    const CCSafeObject<Node> text = m_textNode;
    text->removeFromParent();
    m_scrollView->addChild(text);
}

bool AlliancePage::isOwn() const
{
    // The uid of own() counts only while the player is a member, hence the order of the two tests.
    return player().isInAlliance() && m_alliance->uid == AllianceInfo::own().uid;
}

// Flames round a button

void AlliancePage::addBtnPar(Button* button)
{
    if (!button)
        return;
    // The frame is 30 larger each way and sits on the button's middle: a button of 200 by 60 gets
    // a frame of 230 by 90.
    const auto [width, height] = button->getContentSize();
    NineSprite* frame = CCLoadSprite::createScale9Sprite("sel_general.png");
    frame->setContentSize({width + 30, height + 30});
    frame->setPosition(width / 2, height / 2);
    button->addChild(frame, 0, fireTag);

    // Bottom, top, left and right. The spread is a variance to both sides of the middle, hence
    // half the length: on a button 200 wide the flames cover x from 0 to 200. The length also sets
    // the number passed to createParticle(): 200 gives 60.
    const struct
    {
        const char* particle;
        Point middle;
        Point spread;
        float length;
    } sides[fireSides] = {{"ShowFire_", {width / 2, -3}, {width / 2, 0}, width},
                          {"ShowFire_", {width / 2, height - 3}, {width / 2, 0}, width},
                          {"ShowFireUp_", {0, height / 2}, {0, height / 2}, height},
                          {"ShowFireUp_", {width, height / 2}, {0, height / 2}, height}};
    for (int i = 1; i <= firesOfSide; ++i)
    {
        for (int side = 0; side < fireSides; ++side)
        {
            const auto& [particle, middle, spread, length] = sides[side];
            ParticleSystem* fire = ParticleController::createParticle(particle + std::to_string(i), {},
                                                                      static_cast<int>(length * 0.3f));
            // A particle that can't be created is left out, and the others still burn.
            if (!fire)
                continue;
            fire->setPosition(middle);
            fire->setPositionVariance(spread);
            // Here side counts from 0 and in removeBtnPar() from 1, hence the + 1: i = 2 with side
            // = 3 gives 8024.
            button->addChild(fire, 0, fireTag + 10 * i + side + 1);
        }
    }
}

// Repeats the tag arithmetic of addBtnPar(), so the two must change together.
void AlliancePage::removeBtnPar(Button* button)
{
    if (!button)
        return;
    button->removeChildByTag(fireTag);
    for (int i = 1; i <= firesOfSide; ++i)
        for (int side = 1; side <= fireSides; ++side)
            button->removeChildByTag(fireTag + 10 * i + side);
}

// Joining, applying, withdrawing

void AlliancePage::joinAlliacne(RefObject* /*sender*/, unsigned /*event*/)
{
    request(this, new ApplyAllianceCommand(m_alliance->uid))
        .locks(m_joinAlliance)
        .then(&AlliancePage::joinSuccess);
}

void AlliancePage::joinSuccess(ValueDict* params)
{
    // Undoes the lock that joinAlliacne() put on the button. On the way through applied() it was
    // not locked, and this changes nothing.
    m_joinAlliance->setEnabled(true);
    // Membership is read after the reply: only a player who is still outside has an application to
    // withdraw, so only then do the buttons change.
    if (!player().isInAlliance())
        success(params);
    AllianceManager::joinAllianceSuccess(m_alliance->name);
}

void AlliancePage::applyAlliacne(RefObject* /*sender*/, unsigned /*event*/)
{
    request(this, new ApplyAllianceCommand(m_alliance->uid)).locks(m_applyBtn).then(&AlliancePage::applied);
}

/** Whom it has taken in at once has nothing to withdraw. */
void AlliancePage::applied(ValueDict* params)
{
    player().isInAlliance() ? joinSuccess(params) : success(params);
}

void AlliancePage::success(ValueDict* /*params*/)
{
    // Set in the record itself, so the state outlasts this page for whoever else holds the record.
    // cancelApply() takes it back.
    m_alliance->isApplied = true;
    m_joinAlliance->setVisible(false);
    m_applyBtn->setVisible(false);
    m_rovkeBtn->setVisible(true);
    // Enabled as well as shown, because revokeAlliacne() locks this button and cancelApply() hides
    // it without unlocking it.
    m_rovkeBtn->setEnabled(true);
}

void AlliancePage::revokeAlliacne(RefObject* /*sender*/, unsigned /*event*/)
{
    request(this, new CancelAllianceApplyCommand(m_alliance->uid))
        .locks(m_rovkeBtn)
        .then(&AlliancePage::cancelApply);
}

void AlliancePage::cancelApply(ValueDict* /*params*/)
{
    m_alliance->isApplied = false;
    m_rovkeBtn->setVisible(false);
    // success() hid both buttons, so the record decides which returns: recruit 1 brings back
    // joining, any other value applying.
    const Bound<Button>& button = m_alliance->recruit == openToAll ? m_joinAlliance : m_applyBtn;
    button->setVisible(true);
    // The button may still be locked from the request that led to success().
    button->setEnabled(true);
}

// Looking round

void AlliancePage::onMailClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // refusesToAct() tells the player the reason itself, so nothing more is shown here.
    if (!refusesToAct())
        MailController::getInstance()->openMailDialogViewFirst(m_alliance->leaderName, m_alliance->leaderUid,
                                                               "", 0);
}

void AlliancePage::onMemberClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // The second argument is true for an alliance other than the player's own. Off the home server
    // the click does nothing.
    if (isOfHomeServer())
        openPanel(
            AllianceInfoMembersView::create(m_alliance->uid, m_alliance->uid != AllianceInfo::own().uid, 0));
}

void AlliancePage::onCommentClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (refusesToAct())
        return;
    // Members go straight to their own comments; for other alliances the server is asked first,
    // and checkComment() opens them only if the reply has "enable" set.
    if (isOwn())
        return openComments();
    request(this, new AllianceCommentCheck(m_alliance->uid))
        .waitOn(m_btnComment)
        .thenHere(&AlliancePage::checkComment);
}

void AlliancePage::checkComment(ValueDict* params)
{
    if (params->getBool("enable"))
        openComments();
    else
        CCCommonUtils::flyText(localText("E100080"));
}

void AlliancePage::openComments()
{
    constexpr int comments = 3; // a chat channel
    PopupViewController::getInstance()->addPopupInView(ChatView::create(comments, m_alliance->uid, 0), false);
}
