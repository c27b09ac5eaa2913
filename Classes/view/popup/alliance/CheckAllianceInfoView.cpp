#include "view/popup/alliance/CheckAllianceInfoView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/ParticleFireAni.h"
#include "Net/command/AllianceCommentCommands.h"
#include "Net/command/AllianceJoinCommands.h"
#include "controller/AllianceManager.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/ParticleController.h"
#include "controller/PopupViewController.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/AllianceApplyInfoView.h"
#include "view/popup/alliance/AllianceFlagPar.h"
#include "view/popup/alliance/AllianceInfoMembersView.h"
#include "view/popup/chat/ChatView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

namespace
{
constexpr int openToAll = 1; // "recruit"
constexpr int fireTag = 8000;
constexpr int fireSides = 4;
constexpr int firesOfSide = 4;

PlayerInfo& player()
{
    return GlobalData::shared()->playerInfo;
}

/** True when the player is told that it only works in the home kingdom. */
bool refusesAbroad()
{
    const bool isAbroad = GlobalData::shared()->crossKingdomFight;
    if (isAbroad)
        YesNoDialog::show(localText("138064"));
    return isAbroad;
}

void openPanel(PopupBaseView* panel)
{
    PopupViewController::getInstance()->addPopupInView(panel);
}

void lower(Node* node, float way)
{
    if (node)
        node->setPositionY(node->getPositionY() - way);
}
} // namespace

CheckAllianceInfoView* CheckAllianceInfoView::create(AllianceInfo* alliance)
{
    return createWith<CheckAllianceInfoView>(&CheckAllianceInfoView::init, alliance);
}

bool CheckAllianceInfoView::init(AllianceInfo* alliance)
{
    if (!alliance || !PopupBaseView::init())
        return false;
    m_alliance = alliance;
    setIsHDPanel(true);
    useSheets(this, {205, 7});
    CCBLoadFile("CheckNewAllianceInfoView", this, this);
    arrange();
    addFlag();
    addIntroduction();
    for (const auto& holder : {m_fireNode1, m_fireNode2})
        holder->addChild(ParticleFireAni::create());
    showMembershipButtons();
    m_language->setString(localText(alliance->language.empty() ? "115600" : alliance->language));
    touchesOnStage(this, 3, Swallow::no);
    return true;
}

bool CheckAllianceInfoView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .as("m_viewBg", m_viewBg)
        .as("m_container", m_container)
        .as("m_allianceIcon", m_allianceIcon)
        .as("m_nameTxt", m_nameTxt)
        .as("m_leaderTxt", m_leaderTxt)
        .as("m_membersTxt", m_membersTxt)
        .as("m_powerTxt", m_powerTxt)
        .as("m_language", m_language)
        .as("m_middleNode", m_middleNode)
        .as("m_zhandouNode", m_zhandouNode)
        .as("m_renshuNode", m_renshuNode)
        .as("m_funList", m_funList)
        .as("m_textNode", m_textNode)
        .as("m_announceTxt", m_announceTxt)
        .as("m_bottomNode", m_bottomNode)
        .as("m_joinAlliance", m_joinAlliance)
        .as("m_applyBtn", m_applyBtn)
        .as("m_RestrictApply", m_RestrictApply)
        .as("m_rovkeBtn", m_rovkeBtn)
        .as("m_btnMail", m_btnMail)
        .as("m_btnMember", m_btnMember)
        .as("m_btnComment", m_btnComment)
        .as("m_fireNode1", m_fireNode1)
        .as("m_fireNode2", m_fireNode2);
}

ControlHandler CheckAllianceInfoView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("joinAlliacne", &CheckAllianceInfoView::joinAlliacne)
        .does("applyAlliacne", &CheckAllianceInfoView::applyAlliacne)
        .does("revokeAlliacne", &CheckAllianceInfoView::revokeAlliacne)
        .does("onMailClick", &CheckAllianceInfoView::onMailClick)
        .does("onMemberClick", &CheckAllianceInfoView::onMemberClick)
        .does("onCommentClick", &CheckAllianceInfoView::onCommentClick);
}

void CheckAllianceInfoView::onEnter()
{
    PopupBaseView::onEnter();
    loadSheets({7});
    setTitleName(localText("115025"), 0);
    initFun();
    player().joinAllianceRequested = true; // the finder does not ask the player to join again
}

bool CheckAllianceInfoView::ccTouchBegan(Touch* /*touch*/, TouchEvent* /*event*/)
{
    return true;
}

// What it is made of

/** A member has no buttons at the bottom, which leaves more room for the introduction. */
void CheckAllianceInfoView::arrange()
{
    const Size window = Director::shared()->getWinSize();
    const bool isPad = CCCommonUtils::isIosAndroidPad();
    const bool isMember = player().isInAlliance();
    m_container->setPositionY(window.height);
    m_bottomNode->setPositionY(0);
    setContentSize(window);
    const float before = std::trunc(m_viewBg->getContentSize().height);
    m_viewBg->setContentSize(window);
    m_viewBg->setPositionY(window.height);
    if (isPad)
        return growDownward(m_funList, std::trunc(window.height - 2048) + (isMember ? 240 : 0));

    const float extra = std::trunc(window.height) - before + (isMember ? 100 : 0);
    growDownward(m_funList, extra);
    if (extra < 200)
        return;
    lower(m_middleNode, 30);
    lower(m_zhandouNode, 15);
    lower(m_renshuNode, 15);
    const Size size = m_funList->getContentSize();
    m_funList->setContentSize({size.width, size.height - 30});
}

void CheckAllianceInfoView::addFlag()
{
    m_allianceIcon->removeAllChildren();
    m_allianceIcon->addChild(AllianceFlagPar::create(m_alliance->getAllianceIcon()));
}

void CheckAllianceInfoView::addIntroduction()
{
    m_scrollView = ScrollView::create(m_funList->getContentSize());
    m_scrollView->setDirection(ScrollDirection::vertical);
    m_scrollView->setTouchPriority(3);
    m_funList->addChild(m_scrollView, 10000);
    m_textNode->setPositionY(0);
    const CCSafeObject<Node> text = m_textNode;
    text->removeFromParent();
    m_scrollView->addChild(text);
}

void CheckAllianceInfoView::showMembershipButtons()
{
    CCCommonUtils::setButtonTitle(m_applyBtn, localText("115019"));
    CCCommonUtils::setButtonTitle(m_RestrictApply, localText("115019"));
    CCCommonUtils::setButtonTitle(m_joinAlliance, localText("115020"));
    CCCommonUtils::setButtonTitle(m_rovkeBtn, localText("115021"));

    const bool canJoin = !player().isInAlliance() && isOfHomeServer();
    const bool isOpen = m_alliance->recruit == openToAll;
    const bool isApplied = m_alliance->isApplied;
    m_bottomNode->setVisible(canJoin);
    m_rovkeBtn->setVisible(canJoin && isApplied);
    m_joinAlliance->setVisible(canJoin && !isApplied && isOpen && player().isInSelfServer());
    m_applyBtn->setVisible(canJoin && !isApplied && !isOpen);
    m_RestrictApply->setVisible(canJoin && isRestricted());
    if (!isRestricted())
    {
        addBtnPar(m_joinAlliance);
        addBtnPar(m_applyBtn);
    }
    m_btnMember->setEnabled(isOfHomeServer());
    m_btnMail->setEnabled(player().uid != m_alliance->leaderUid);
}

bool CheckAllianceInfoView::isOwn() const
{
    return player().isInAlliance() && m_alliance->uid == AllianceInfo::own().uid;
}

bool CheckAllianceInfoView::isOfHomeServer() const
{
    return m_alliance->serverId == -1 || m_alliance->serverId == player().serverId;
}

bool CheckAllianceInfoView::isRestricted() const
{
    return m_alliance->recruit == 0 &&
           (FunBuildController::getInstance()->getMainCityLv() < m_alliance->castleRestriction ||
            player().getTotalPower() < m_alliance->powerRestriction);
}

void CheckAllianceInfoView::initFun()
{
    const AllianceInfo& alliance = *m_alliance;
    const int limit = isOwn() ? AllianceInfo::own().getSelfAllianceNum() : alliance.maxMember;
    m_nameTxt->setString(("(" + alliance.abbr + ") " + alliance.name).c_str());
    m_membersTxt->setString(std::to_string(alliance.curMember) + "/" + std::to_string(limit));
    m_leaderTxt->setString(localText("115015", {alliance.leaderName}).c_str());
    m_powerTxt->setString(CC_CMDITOAL(alliance.fightpower));
    showIntroduction();
    CCCommonUtils::setButtonTitle(m_btnMail, localText("115026"));
    CCCommonUtils::setButtonTitle(m_btnMember, localText("115027"));
    CCCommonUtils::setButtonTitle(m_btnComment, localText("115929"));
}

void CheckAllianceInfoView::showIntroduction()
{
    std::string text = m_alliance->intro;
    const int castle = m_alliance->castleRestriction;
    const int power = m_alliance->powerRestriction;
    if (m_alliance->recruit == 0 && (castle != 0 || power != 0))
        text += "\n" + localText("115518") + "\n" + localText("115509") + " " + std::to_string(castle) +
                "\n" + localText("115510") + " " + std::to_string(power) + "\n";
    m_announceTxt->setAnchorPoint({0, 0});
    m_announceTxt->setPosition(0, 0);
    m_announceTxt->setHorizontalAlignment(HorizontalAlignment::left);
    m_announceTxt->setString(text.c_str());
    const Size size = m_announceTxt->getContentSize();
    const float height = size.height * m_announceTxt->getOriginScaleY();
    m_scrollView->setContentSize({size.width * m_announceTxt->getOriginScaleX(), height});
    m_scrollView->setContentOffset({0, -std::trunc(height - m_funList->getContentSize().height)});
}

// Flames round a button

void CheckAllianceInfoView::addBtnPar(Button* button)
{
    if (!button)
        return;
    const auto [width, height] = button->getContentSize();
    NineSprite* frame = CCLoadSprite::createScale9Sprite("sel_general.png");
    frame->setContentSize({width + 30, height + 30});
    frame->setPosition(width / 2, height / 2);
    button->addChild(frame, 0, fireTag);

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
            if (!fire)
                continue;
            fire->setPosition(middle);
            fire->setPositionVariance(spread);
            button->addChild(fire, 0, fireTag + 10 * i + side + 1);
        }
    }
}

void CheckAllianceInfoView::removeBtnPar(Button* button)
{
    if (!button)
        return;
    button->removeChildByTag(fireTag);
    for (int i = 1; i <= firesOfSide; ++i)
        for (int side = 1; side <= fireSides; ++side)
            button->removeChildByTag(fireTag + 10 * i + side);
}

// Joining, applying, withdrawing

void CheckAllianceInfoView::joinAlliacne(RefObject* /*sender*/, unsigned /*event*/)
{
    if (refusesAbroad())
        return;
    removeBtnPar(m_joinAlliance);
    request(this, new ApplyAllianceCommand(m_alliance->uid))
        .disables(m_joinAlliance)
        .then(&CheckAllianceInfoView::joinSuccess);
}

void CheckAllianceInfoView::joinSuccess(ValueDict* /*params*/)
{
    m_joinAlliance->setEnabled(true);
    AllianceManager::getInstance()->joinAllianceSuccess(nullptr);
}

void CheckAllianceInfoView::applyAlliacne(RefObject* /*sender*/, unsigned /*event*/)
{
    if (refusesAbroad())
        return;
    if (isRestricted())
    {
        YesNoDialog::show(localText("115511", {m_alliance->name}));
        return;
    }
    removeBtnPar(m_applyBtn);
    request(this, new ApplyAllianceCommand(m_alliance->uid))
        .disables(m_applyBtn)
        .then(&CheckAllianceInfoView::success);
}

void CheckAllianceInfoView::success(ValueDict* /*params*/)
{
    m_applyBtn->setVisible(false);
    m_rovkeBtn->setVisible(true);
    m_rovkeBtn->setEnabled(true);
    AllianceManager::getInstance()->joinListDirty = false;
    PopupViewController::getInstance()->addPopupView(AllianceApplyInfoView::create(m_alliance->uid));
}

void CheckAllianceInfoView::revokeAlliacne(RefObject* /*sender*/, unsigned /*event*/)
{
    request(this, new CancelAllianceApplyCommand(m_alliance->uid))
        .disables(m_rovkeBtn)
        .then(&CheckAllianceInfoView::cancelApply);
}

void CheckAllianceInfoView::cancelApply(ValueDict* /*params*/)
{
    m_alliance->isApplied = false;
    m_rovkeBtn->setVisible(false);
    Button* button = m_alliance->recruit == openToAll ? m_joinAlliance : m_applyBtn;
    if (button)
    {
        button->setVisible(true);
        button->setEnabled(true);
    }
    AllianceManager::getInstance()->joinListDirty = false;
}

// Looking round

void CheckAllianceInfoView::onMailClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (!refusesAbroad())
        MailController::getInstance()->openMailDialogViewFirst(m_alliance->leaderName, m_alliance->leaderUid,
                                                               "", 0);
}

void CheckAllianceInfoView::onMemberClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (isOfHomeServer())
        openPanel(
            AllianceInfoMembersView::create(m_alliance->uid, m_alliance->uid != AllianceInfo::own().uid, 0));
}

void CheckAllianceInfoView::onCommentClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (refusesAbroad())
        return;
    if (isOwn())
        return openComments();
    request(this, new AllianceCommentCheck(m_alliance->uid))
        .waitOn(m_btnComment)
        .then(&CheckAllianceInfoView::checkComment);
}

void CheckAllianceInfoView::checkComment(ValueDict* params)
{
    if (params->getBool("enable"))
        openComments();
    else
        CCCommonUtils::flyText(localText("E100080"));
}

void CheckAllianceInfoView::openComments()
{
    constexpr int comments = 3; // a chat channel
    PopupViewController::getInstance()->addPopupInView(ChatView::create(comments, m_alliance->uid, 0), false);
}
