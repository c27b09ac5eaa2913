/*
 * Draws the rows of an alliance's member list and reacts to taps on them. A row is bound to one or
 * two records and becomes the title of a rank, the leader alone or two members side by side. The
 * row builds a separate cell for each member, which shows portrait, power, flags and presence and
 * takes its own touches. A tap on a title is posted as a notice with place and rank; a tap on a
 * member opens his menu or asks about a teleport invitation, depending on the mode handed down
 * from the row.
 */
#include "view/popup/alliance/AllianceInfoMembersCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCDevice.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/CCLabelQJTTF.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/AllianceManager.h"
#include "controller/LocalController.h"
#include "controller/ParticleController.h"
#include "controller/PopupViewController.h"
#include "controller/SoundController.h"
#include "engine/control/HitTest.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/input/Touch.h"
#include "model/AllianceInfoMember.h"
#include "model/GlobalData.h"
#include "model/ServerTime.h"
#include "view/popup/alliance/AllianceManagerFunView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Particles.h"
#include "view/shapes/PlayerTexts.h"
#include "view/shapes/TimeAgo.h"

namespace
{
// Vertical travel from which a touch counts as scrolling the list and no longer as a tap.
constexpr int tapLimit = 30;
constexpr Color3B offlineColor{172, 172, 172};

// The pattern must hold exactly one %d, which is filled with the rank.
SpriteFrame* rankFrame(const char* pattern, int rank)
{
    return CCLoadSprite::loadResource(CCCommonUtils::format(pattern, rank));
}
} // namespace

// A row

AllianceInfoMembersCell* AllianceInfoMembersCell::create(int mode)
{
    return createWith<AllianceInfoMembersCell>(&AllianceInfoMembersCell::init, mode);
}

bool AllianceInfoMembersCell::init(int mode)
{
    m_mode = mode;
    loadLayout(this, "AllianceInfoMembersCell");
    // Swallow::no lets the touch go on to others, such as the list that scrolls and the member
    // cells inside the row.
    touchesOnStage(this, 3, Swallow::no);
    return true;
}

bool AllianceInfoMembersCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_infoNode, m_rankNode, m_titleTxt, m_numTxt, m_bg, m_arrow, m_rankIcon, m_rankSpr,
                 m_btnNode);
}

// Can be called again for another record: the member cells of the former one are removed first.
// Without a first record the row is blank, with both the title and the member part hidden.
void AllianceInfoMembersCell::bind(AllianceInfoMember* first, AllianceInfoMember* second)
{
    m_first = first;
    m_infoNode->removeAllChildren();
    const bool isTitle = first && first->getIsTitle();
    m_rankNode->setVisible(isTitle);
    m_infoNode->setVisible(first && !isTitle);
    m_btnNode->setVisible(false);
    // Titles are tested first because they carry a rank as well: the title of the leader's rank
    // would otherwise be drawn as the leader himself. The second record is used only for a pair.
    if (isTitle)
        showTitle();
    else if (first && first->getRank() == AllianceInfo::leaderRank)
        showLeader();
    else if (first)
        showPair(second);
}

void AllianceInfoMembersCell::showTitle()
{
    m_arrow->setRotation(m_first->getOpen() ? 90 : 0);
    m_titleTxt->setString(plainLine(m_first->getAllianceTitle()));
    m_numTxt->setString(CC_ITOA(m_first->getAppNum()));

    const int rank = m_first->getRank();
    const bool isLeader = rank == AllianceInfo::leaderRank;
    // Rank 3, if not the leader's, gives "Alliance_R3.png" at scale 1. Rank 0 has a picture
    // without a number, and the leader's rank uses another series; both are drawn smaller.
    const std::string picture =
        rank == 0 ? "newAlliance_icon.png"
                  : CCCommonUtils::format(isLeader ? "icon_Alliance_0%d.png" : "Alliance_R%d.png", rank);
    Sprite* icon = CCLoadSprite::createSprite(picture);
    icon->setScale(rank == 0 ? 0.6f : isLeader ? 0.5f : 1);
    // The icon of the former binding has to go, or the pictures would pile up on one another.
    m_rankIcon->removeAllChildren();
    m_rankIcon->addChild(icon);
}

// The frame is added first and the glow last, as children are drawn in the order in which they are
// added: the frame lies under the member and the glow above him.
void AllianceInfoMembersCell::showLeader()
{
    addFrame("Alliance_r5_frame.png", byScreen(-12, -25));
    addMember(m_first, byScreen(Point(130, -5), Point(371, 0)), byScreen(1.15f, 1.1f));
    addGlow();
}

void AllianceInfoMembersCell::showPair(AllianceInfoMember* second)
{
    addFrame("Alliance_r1234_frame.png", byScreen(-10, -25));
    addMember(m_first, byScreen(Point(10, 10), Point(95, 20)), 1);
    // With an odd number of members the last row has no second one, and its right half stays
    // empty.
    if (second)
        addMember(second, byScreen(Point(320, 10), Point(783, 20)), 1);
}

void AllianceInfoMembersCell::addFrame(const char* picture, float y)
{
    NineSprite* frame = CCLoadSprite::createScale9Sprite(picture);
    // With the anchor in the lower left corner, the y offset moves the bottom edge of the frame,
    // whatever its height.
    frame->setAnchorPoint({0, 0});
    frame->setPosition(0, y);
    frame->setContentSize(byScreen(Size{640, 250}, Size{1536, 430}));
    m_infoNode->addChild(frame);
}

// The cell gets the row's mode before its data, since the mode decides what a tap on the member
// does.
void AllianceInfoMembersCell::addMember(AllianceInfoMember* member, const Point& place, float scale)
{
    AllianceOneMembersCell* cell = AllianceOneMembersCell::create(m_mode);
    cell->setData(member);
    cell->setScale(scale);
    cell->setPosition(place);
    m_infoNode->addChild(cell);
}

void AllianceInfoMembersCell::addGlow()
{
    ParticleBatchNode* glow = ParticleController::createParticleBatch();
    if (!glow)
        return; // the particles are not loaded yet
    glow->setPosition(byScreen(Point(390, 100), Point(931, 153)));
    glow->setScale(byScreen(1, 2));
    m_infoNode->addChild(glow);
    addParticles(glow, {"ScienceGlow_2", "ScienceGlow_3"});
}

bool AllianceInfoMembersCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // The second test refuses the part of a row that the list has clipped away, where the player
    // sees something else. Rows of members are accepted too and sorted out when the touch ends.
    return isTouchInside(m_bg, touch) && isTouchUnclipped(m_bg, touch);
}

void AllianceInfoMembersCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (!isTouchInside(m_bg, touch))
        return;
    m_bg->stopAllActions();
    // Only titles answer here; taps on members are handled by their own cells. A travel of 29 is
    // still a tap, one of 30 is not.
    if (!m_first || !m_first->getIsTitle() || movedY(touch) >= tapLimit)
        return;
    SoundController::sharedSound()->playEffects("ui_confirm");
    // The values travel as text, and the position loses its fraction: an x of 123.7 is sent as
    // "123".
    ValueDict* tapped = ValueDict::create();
    tapped->set("posX", std::to_string(static_cast<long>(touch->getLocation().x)));
    tapped->set("posY", std::to_string(static_cast<long>(touch->getLocation().y)));
    tapped->set("rank", std::to_string(m_first->getRank()));
    post(titleTapped, tapped);
}

// A member

void useCaptionFont(CCLabelQJ* caption)
{
    // Other languages keep the font that the layout has set.
    if (CCDevice::getLanguage() == "en")
        caption->setFntFile("pve_fnt_title.fnt");
}

// Both labels must exist, which setData checks before the call. Offline members get grey for
// caption and value alike.
void showPower(const AllianceInfoMember* member, CCLabelQJ* caption, CCLabelQJ* value)
{
    caption->setString(localText("102163"));
    value->setString(CC_CMDITOAL(member->getPower()));
    // English captions use the bitmap font set by useCaptionFont, and white leaves the colours of
    // its picture unchanged. The other languages get their yellow from here.
    const Color3B brightCaption =
        CCDevice::getLanguage() == "en" ? Color3B(255, 255, 255) : Color3B(239, 211, 0);
    caption->setColor(member->getOnline() ? brightCaption : offlineColor);
    value->setColor(member->getOnline() ? Color3B(255, 235, 191) : offlineColor);
}

AllianceOneMembersCell* AllianceOneMembersCell::create(int mode)
{
    return createWith<AllianceOneMembersCell>(&AllianceOneMembersCell::init, mode);
}

bool AllianceOneMembersCell::init(int mode)
{
    m_mode = mode;
    loadLayout(this, "NewAllianceMemberCell");
    // The power labels are treated as optional parts of the layout, so they are tested before use
    // here and in setData.
    if (m_powerTxt)
        useCaptionFont(m_powerTxt);
    touchesOnStage(this, 3, Swallow::no);
    return true;
}

bool AllianceOneMembersCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_headIcon, m_nameTxt, m_powerTxt, m_powerValue, m_offLineTime, m_titleFlag, m_flagBg,
                 m_onLineBg, m_clickNode1, m_clickNode2);
}

void AllianceOneMembersCell::setData(AllianceInfoMember* member)
{
    // Stored before anything is drawn, as showFlags and showPresence read the member from here.
    // With null the cell keeps its looks, but ccTouchEnded then ignores taps.
    m_member = member;
    if (!member)
        return;
    m_headIcon->removeAllChildren();
    Sprite* portrait = CCLoadSprite::createSprite(member->getPic());
    portrait->setScale(0.8f);
    m_headIcon->addChild(portrait);
    m_nameTxt->setString(plainLine(member->getName()));
    if (m_powerTxt && m_powerValue)
        showPower(member, m_powerTxt, m_powerValue);
    showFlags();
    showPresence();
}

void AllianceOneMembersCell::showFlags()
{
    const int rank = m_member->getRank();
    // Ranks 0 and 1 have no badge. The frame is therefore loaded only from rank 2 on.
    m_titleFlag->setVisible(rank > 1);
    if (rank > 1)
        m_titleFlag->setDisplayFrame(rankFrame("icon_Alliance_0%d.png", rank));
    // Rank 0 has no flag of its own and borrows that of rank 1: max(0, 1) gives
    // "Alliance_Flag_01.png". A member of rank 3 has "Alliance_Flag_03.png" while online and the
    // common grey flag when offline; the leader has a grey one of his own.
    if (m_member->getOnline() || rank == 0)
        m_flagBg->setDisplayFrame(rankFrame("Alliance_Flag_0%d.png", std::max(rank, 1)));
    else
        m_flagBg->setDisplayFrame(CCLoadSprite::loadResource(
            rank == AllianceInfo::leaderRank ? "Alliance_Flag_Grey_05.png" : "Alliance_Flag_Gre.png"));
}

/** Of other alliances the player is not told who is there. */
void AllianceOneMembersCell::showPresence()
{
    // Rank 0 is handled like an online member, whatever getOnline says, so no time of absence is
    // worked out for it.
    if (m_member->getOnline() || m_member->getRank() == 0)
    {
        // Membership is asked first, so that without an alliance no uid left in allianceInfo can
        // make somebody an ally.
        const bool isAlly = player().isInAlliance() && player().allianceInfo.uid == m_member->getAllianceId();
        m_onLineBg->setVisible(isAlly);
        m_offLineTime->setString(isAlly ? localText("115242") : "");
        m_offLineTime->setColor({110, 222, 0});
        return;
    }
    m_onLineBg->setVisible(false);
    // The stored time is in milliseconds and secondsSince works in seconds: 1700000000000 becomes
    // 1700000000.
    m_offLineTime->setString(timeAgo(secondsSince(m_member->getOffLineTime() / 1000)));
    m_offLineTime->setColor(offlineColor);
}

bool AllianceOneMembersCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return (isTouchInside(m_clickNode1, touch) || isTouchInside(m_clickNode2, touch)) &&
           isTouchUnclipped(this, touch);
}

void AllianceOneMembersCell::ccTouchEnded(Touch* touch, TouchEvent* event)
{
    // Calls ccTouchBegan again as a plain test, so the finger must also be lifted on one of the
    // two click nodes and within the visible part of the list.
    if (!m_member || movedY(touch) >= tapLimit || !ccTouchBegan(touch, event))
        return;
    SoundController::sharedSound()->playEffects("ui_confirm");
    if (m_mode == 0)
    {
        // The icon's position is relative to its parent, so the parent converts it. The menu lies
        // outside this cell and needs the place in world coordinates.
        const Point start = m_headIcon->getParent()->convertToWorldSpace(m_headIcon->getPosition());
        PopupViewController::getInstance()->addPopupView(
            AllianceManagerFunView::create(m_member, start, false), false, false);
    }
    else if (m_member->getUid() == player().uid)
    {
        // The player cannot invite himself, so he gets a hint in place of the question.
        hint("115294");
    }
    else
    {
        YesNoDialog::show(localText("115287"),
                          VoidCallback::create(this, &AllianceOneMembersCell::inviteTeleport));
    }
}

// Runs after the player has agreed in the dialog. The target point is read from the manager only
// now, so it has to be set there beforehand; m_member was checked by the tap that opened the
// dialog.
void AllianceOneMembersCell::inviteTeleport()
{
    AllianceManager* manager = AllianceManager::getInstance();
    manager->startInviteTeleport(m_member->getUid(), m_member->getAllianceId(), manager->invitePointIndex);
}
