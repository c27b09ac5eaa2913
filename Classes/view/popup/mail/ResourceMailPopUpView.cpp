/*
 * Shows the mail of a gathering as a scrolling column, with the player's block above the block of
 * rewards. init loads the layout, stretches the frame and moves both blocks into the column before
 * it calls showOrFetch, so that the nodes stand in their places when refreshView fills them.
 * refreshView writes the coordinates, the field and one row for each reward. Both the bound
 * control handler and a tap on the coordinates end in onPosClick, which leaves for the tile.
 */
#include "view/popup/mail/ResourceMailPopUpView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "controller/RewardController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/control/TableViewCell.h"
#include "engine/draw/Sprite.h"
#include "view/popup/mail/ReportParts.h"

namespace
{
constexpr int longestTap = 20;
constexpr float playerHeight = 444;
constexpr float rewardHeight = 186;

/** A reward's icon, name and amount. */
class ResourceRewardPreviewCell : public TableViewCell
{
public:
    static ResourceRewardPreviewCell* create(int type, int amount)
    {
        return createWith<ResourceRewardPreviewCell>(&ResourceRewardPreviewCell::init, type, amount);
    }

private:
    bool init(int type, int amount)
    {
        // Icon, name and amount share this height above the cell's origin; showRewards starts its
        // rows at -30 to make up for it.
        constexpr float y = 30;
        RewardController* rewards = RewardController::getInstance();
        Sprite* icon = CCCommonUtils::setSpriteMaxSize(
            CCLoadSprite::createSprite(rewards->getPicByType(type, amount)), 50);
        icon->setPosition(0, y);
        addChild(icon);
        addReportLabel(this, rewards->getNameByType(type, 0), 22, {0, 0.5f}, {40, y}, rewardNameColor);
        addReportLabel(this, " + " + CC_CMDITOA(amount), 22, {1, 0.5f}, {435, y}, rewardAmountColor);
        return true;
    }
};
} // namespace

ResourceMailPopUpView* ResourceMailPopUpView::create(MailInfo* mail)
{
    return createWith<ResourceMailPopUpView>(&ResourceMailPopUpView::init, mail);
}

bool ResourceMailPopUpView::init(MailInfo* mail)
{
    constexpr bool isHDPanel = false; // its lengths are a telephone's
    // Everything below uses nodes bound while the layout loads, so a failure has to end here.
    if (!initReader(mail, "ResourceMailCCB", isHDPanel))
        return false;
    stretchFrame();
    setTitleName(plainLine(mail->fromName, 30));
    m_titleText->setString(localText("105516"));
    m_rewardTitle->setString(localText("104904"));
    m_playerTitle->setString(localText("105577"));
    m_deleteBtnTitle->setString(localText("108523"));
    m_battlePicNode->addChild(CCLoadSprite::createSprite("Mail_caiji.png"));
    // The heights add up downward from 0: the player's block is placed at -444, the rewards at
    // -630, and the column is 630 high. A block that changes its height needs its constant changed
    // too, or the blocks overlap or the scrolling ends at the wrong place.
    moveIntoColumn(m_playerNode, -playerHeight);
    moveIntoColumn(m_rewardNode, -playerHeight - rewardHeight);
    showColumn(playerHeight + rewardHeight);
    showOrFetch();
    const Point tile = WorldController::getPointByIndex(mail->pointId);
    m_posTxt->setString(std::string("X:") + CC_ITOA(tile.x) + " Y:" + CC_ITOA(tile.y));
    return true;
}

bool ResourceMailPopUpView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // The base reader is asked first; only a name it does not take is compared with the members
    // listed here.
    return StretchedReader::onAssignCCBMemberVariable(target, name, node) ||
           bindMembers(this, target, name, node)
               .MEMBERS(m_titleText, m_rewardTitle, m_playerTitle, m_nameText, m_descriptionText, m_posTxt,
                        m_deleteBtnTitle, m_battlePicNode, m_playerNode, m_rewardNode, m_rewardCellNode,
                        m_posBG);
}

ControlHandler ResourceMailPopUpView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    if (const ControlHandler common = StretchedReader::onResolveCCBCCControlSelector(target, name))
        return common;
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onPosClick", &ResourceMailPopUpView::onPosClick);
}

void ResourceMailPopUpView::refreshView()
{
    const Point tile = WorldController::getPointByIndex(m_mail->pointId);
    m_posTxt->setString(localText("108534") + CC_ITOA(tile.x) + "," + CC_ITOA(tile.y));
    showRewards();
    // Has to follow showRewards, which sets the text measured here. A name at 100 that is 180 wide
    // puts the ground of the coordinates at 290.
    m_posBG->setPositionX(m_nameText->getPositionX() + m_nameText->getShownSize().width + 10);
}

void ResourceMailPopUpView::showRewards()
{
    const std::vector<ValueDict*> rewards = recordsOf(m_mail->reward);
    m_rewardNode->setVisible(!rewards.empty());
    // front() below needs at least one reward. With none, the whole block stays hidden and the
    // name and description keep their former texts.
    if (rewards.empty())
        return;
    // The first reward alone decides the name of the field, whatever else was brought home.
    const std::string field = "Lv." + std::to_string(m_mail->level) + " " +
                              CCCommonUtils::getResourceProductByType(rewards.front()->getInt("t"));
    m_nameText->setString(field);
    m_descriptionText->setString(localText("105517", {field}));
    // Rows stand at -30, -80, -130 and so on; as their contents sit 30 higher, the lines appear at
    // 0, -50 and -100 of m_rewardCellNode.
    float y = -30;
    for (const ValueDict* reward : rewards)
    {
        Node* row = ResourceRewardPreviewCell::create(reward->getInt("t"), reward->getInt("v"));
        row->setPositionY(y);
        m_rewardCellNode->addChild(row);
        y -= 50;
    }
}

// Accepts a touch anywhere in the list, since only a touch accepted here is reported to
// ccTouchEnded, where the tap is judged.
bool ResourceMailPopUpView::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return isTouchInside(m_listContainer, touch);
}

// A tap must end inside the list as well as on the coordinates, because these can be scrolled out
// of the visible part. The cast drops the fraction, so a movement of 20.9 still counts as a tap
// and 21 does not.
void ResourceMailPopUpView::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    if (isTouchInside(m_listContainer, touch) && static_cast<int>(movedY(touch)) <= longestTap &&
        isTouchInside(m_posBG, touch))
        onPosClick(nullptr, 0);
}

// Neither argument is read, which is why ccTouchEnded can pass nullptr and 0.
void ResourceMailPopUpView::onPosClick(RefObject* /*sender*/, unsigned /*event*/)
{
    goToReportTile(m_mail->pointId, WorldController::getPointByIndex(m_mail->pointId));
}
