/*
 * Fills and runs the lord panel when it shows another player. The request sent by createInfoByUid
 * ends in onGetPlayerInfoCallback, which stores the reply in m_viewUid, m_otherInfo and the medal
 * members and then calls init. That order matters, because init chooses initOther only if isOwn
 * already returns false. From then on the handlers lead to the alliance, a letter or a friend
 * request, and two notices from FriendsController bring the friend button up to date.
 */
#include "view/popup/lord/GeneralsPopupView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/ScalarIn.h"
#include "Net/command/ProfileCommands.h"
#include "controller/AchievementController.h"
#include "controller/FriendsController.h"
#include "controller/GameController.h"
#include "controller/LocalController.h"
#include "controller/MailController.h"
#include "controller/PopupViewController.h"
#include "engine/base/ValueDict.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/text/SystemLabel.h"
#include "model/GlobalData.h"
#include "view/popup/achievement/MedalLook.h"
#include "view/popup/alliance/CheckAllianceInfoView.h"
#include "view/popup/lord/ClickTipView.h"
#include "view/shapes/Request.h"

void GeneralsPopupView::createInfoByUid(const std::string& uid)
{
    // The own uid needs no request: create() leaves m_viewUid empty, which isOwn reads as the own
    // profile.
    if (uid == GlobalData::shared()->playerInfo.uid)
    {
        openPanel(create());
        return;
    }
    // Laid out only when the reply is there; the request keeps it until then.
    auto* view = new GeneralsPopupView();
    view->autorelease();
    auto* command = new GetUserInfoCommand(uid);
    command->once();
    request(view, command).then(&GeneralsPopupView::onGetPlayerInfoCallback);
}

void GeneralsPopupView::onGetPlayerInfoCallback(ValueDict* params)
{
    // The record starts with one reference from new and gains another from the safe pointer, so
    // the release below gives up the first.
    CCSafeObject<PlayerInfo> info = new PlayerInfo();
    info->release(); // held by the member
    info->updateInfo(params);
    // Both must be set before init below: isOwn looks at the uid, player() at the record.
    m_viewUid = info->uid;
    m_otherInfo = info;
    // The record sits two levels deep under the same key. If either level is absent, the alliance
    // fields stay as updateInfo left them.
    if (ValueDict* alliance =
            params->getDict("alliance") ? params->getDict("alliance")->getDict("alliance") : nullptr)
    {
        info->setAllianceId(alliance->getText("uid"));
        info->allianceInfo.updateAllianceInfo(alliance);
        // Set after updateAllianceInfo, so that the update cannot replace it.
        info->allianceInfo.serverId = info->serverId;
    }
    m_medalId = params->getText("medal");
    // The server sends a share and the panel keeps a rounded percentage without a sign: 0.256
    // becomes "26".
    m_achievePercent = CCCommonUtils::format("%.f", params->getDouble("achieveNum") * 100);
    m_medals = params->getArray("medalList");
    m_medalCount = std::to_string(m_medals ? m_medals->count() : 0);
    // Has to come before init, since showMedal looks up the medal's level in the controller's map
    // while the panel is laid out.
    AchievementController::getInstance()->getOtherMedalInfo(m_medals);
    if (!init())
        return;
    GameController::callQMApi("action=openFriendRoleInfoView");
    if (!m_medalId.empty())
        GameController::callQMApi("action=displayMedal." + m_medalId);
    // The button is bound only while init loads the layout, so it cannot be switched off any
    // earlier.
    m_bufferBtn->setTouchEnabled(false);
    openPanel(this);
}

void GeneralsPopupView::initOther()
{
    // With an extend height of 100 this is 190, by which the info area grows when it is put in a
    // scroll view.
    const float extra = getExtendHeight() + 90; // the room of the own lord's buttons
    if (!isHD())
        m_bottomNode->moveBy(0, -extra);
    makeScrollView(extra);
    m_changeNameSp->setVisible(false);
    m_noMedalLable->setString(localText("113987"));
    m_bottomNode->setVisible(false);
    m_selfInfoNode->setVisible(false);
    m_otherNode->setVisible(true);
    m_medalLable->setString("");

    const PlayerInfo& info = player();
    m_lvOthTxt->setString("Lv." + std::to_string(info.level));
    m_nameTxt->setString(info.name);
    // 50 of 200 gives 0.25. A maximum of 0 gives an empty bar instead of a division by zero, and
    // the clamp keeps the bar within its frame.
    const float share = info.maxExp > 0 ? static_cast<float>(info.exp) / static_cast<float>(info.maxExp) : 0;
    m_expOthBar->setScaleX(std::clamp(share, 0.f, 1.f));
    m_expOthTxt->setString(std::to_string(info.exp) + "/" + std::to_string(info.maxExp));
    showMedal();
    if (!info.isInAlliance())
        m_btnAlliance->setEnabled(false);
    showFlag();
    m_flagBtn->setEnabled(false);
}

// Joins two sources by medal id: the level comes from the viewed player's medals, 0 if it is not
// among them, and the name from the own medal map. If that map lacks the id, the label keeps the
// empty text from initOther. An empty frame name stands for "no medal" and brings up the label for
// it in place of the picture.
void GeneralsPopupView::showMedal()
{
    AchievementController* achievements = AchievementController::getInstance();
    const auto theirs = achievements->m_otherMedalMap.find(m_medalId);
    const int level = theirs == achievements->m_otherMedalMap.end() ? 0 : theirs->second.level;
    if (const auto known = achievements->m_myMedalMap.find(m_medalId);
        known != achievements->m_myMedalMap.end())
        m_medalLable->setString(known->second.name);
    const std::string frame = achievements->getMedalIconName(m_medalId, 0);

    m_medalNode->removeAllChildren();
    m_starNode->setVisible(false);
    m_speStarNode->setVisible(false);
    m_noMedalLable->setVisible(frame.empty());
    m_medalNode->setVisible(!frame.empty());
    if (!frame.empty())
    {
        m_medalNode->addChild(CCLoadSprite::createSprite(medalFrame(frame)));
        showMedalStars(m_starNode, m_speStarNode, m_speStarTTF, level);
    }
    addMedalParticle(m_medalId);
}

// Tells from the children of m_medalNode whether a medal is drawn, so showMedal must fill that
// node first.
void GeneralsPopupView::addMedalParticle(const std::string& medalId)
{
    if (m_medalNode->getChildrenCount() == 0)
        return;
    m_medalParticleNode->removeAllChildren();
    addMedalParticles(m_medalParticleNode, medalId, 1.2f);
}

// A pending request takes precedence over friendship, and only a player who is neither asked nor a
// friend leaves the button enabled.
void GeneralsPopupView::showFriendState()
{
    const FriendsController* friends = FriendsController::getInstance();
    const bool isAsked = friends->isBeingAppliedByMe(m_viewUid);
    const bool isFriend = !isAsked && friends->isMyFriend(m_viewUid);
    m_friendBtn->setEnabled(!isAsked && !isFriend);
    CCCommonUtils::setButtonTitle(m_friendBtn, localText(isAsked    ? "132101"
                                                         : isFriend ? "132102"
                                                                    : "132100"));
}

void GeneralsPopupView::onAllianceClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (!m_otherInfo)
        return;
    auto* panel = CheckAllianceInfoView::create(&m_otherInfo->allianceInfo);
    // The panel was given a pointer into m_otherInfo, so it also holds the whole record, lest the
    // pointer outlive it.
    if (panel)
        panel->setUserObject(m_otherInfo); // the alliance's record is a part of his
    PopupViewController::getInstance()->addPopupInView(panel);
}

void GeneralsPopupView::onMessageClick(RefObject* /*sender*/, unsigned /*event*/)
{
    if (m_otherInfo)
        MailController::getInstance()->openMailDialogViewFirst(m_otherInfo->name, m_otherInfo->uid, "", 0);
}

void GeneralsPopupView::onClickFriendBtn(RefObject* /*sender*/, unsigned /*event*/)
{
    // Disabled before the request goes out, so that a second tap cannot send another. Should the
    // request fail, onApplyFailed has the last word on the button.
    m_friendBtn->setEnabled(false);
    CCCommonUtils::setButtonTitle(m_friendBtn, localText("132101"));
    FriendsController::getInstance()->startApplyFriend(m_viewUid);
}

void GeneralsPopupView::onGetMsgApplySuc(RefObject* uid)
{
    // The notice goes to whichever profile is open, so one about a different player is ignored.
    if (isOwn() || textIn(uid) != m_viewUid)
        return;
    const FriendsController* friends = FriendsController::getInstance();
    const bool isFriend = friends->isMyFriend(m_viewUid);
    // The notice alone is not enough: unless the friend lists confirm one of the two states, the
    // button is left alone.
    if (!isFriend && !friends->isBeingAppliedByMe(m_viewUid))
        return;
    m_friendBtn->setEnabled(false);
    CCCommonUtils::setButtonTitle(m_friendBtn, localText(isFriend ? "132102" : "132101"));
}

/** He can be asked again. */
void GeneralsPopupView::onApplyFailed(RefObject* /*unused*/)
{
    // Rebuilt from the friend lists rather than simply enabled, so that a friend or a player still
    // being asked keeps a disabled button.
    if (!isOwn())
        showFriendState();
}
