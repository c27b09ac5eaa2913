/*
 * Shows one foldable section of the sign-in panel, with a badge for its open rewards. The looks
 * table gives a section its icon, title and content; setData applies them and builds the content
 * just while the section is expanded. A tap on the header does not unfold the cell itself but
 * posts the tapped notice with the cell. The badge is worked out apart from setData, when the cell
 * enters the stage and on each helpNumChange notice.
 */
#include "view/popup/alliance/AllianceSignCell.h"

#include "Ext/CCLoadSprite.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/AllianceManager.h"
#include "controller/LocalController.h"
#include "controller/PortActController.h"
#include "engine/action/IntervalActions.h"
#include "engine/control/HitTest.h"
#include "engine/draw/Sprite.h"
#include "engine/text/SystemLabel.h"
#include "model/AllianceInfo.h"
#include "view/popup/alliance/AllianceContriReWardCell.h"
#include "view/popup/alliance/AllianceSignItemCell02.h"
#include "view/popup/alliance/AllianceterritoryTax.h"
#include "view/popup/events/DailyRwdView.h"
#include "view/shapes/OnStage.h"

namespace
{
Node* createSignIn()
{
    // The tag is what lets getPanelChildByTag find this content from outside the cell.
    Node* content = AllianceSignItemCell02::create();
    content->setTag(AllianceSignCell::signInTag);
    return content;
}

struct SectionLook
{
    const char* icon;
    const char* title;
    Node* (*createContent)();
};
// Indexed by the section number, so the order has to match the Section enum. A new section needs
// an entry here, a larger sectionCount and a case in openRewards.
constexpr SectionLook looks[AllianceSignCell::sectionCount] = {
    {"com7_chuqin.png", "5000101", createSignIn},
    {"com7_gongxian.png", "5000103", []() -> Node* { return AllianceContriReWardCell::create(); }},
    {"com7_qiandao.png", "101306", []() -> Node* { return DailyRwdView::create(0); }},
    {"com7_Alliance_territoryTax.png", "102220", []() -> Node* { return AllianceterritoryTax::create(); }},
};
} // namespace

AllianceSignCell* AllianceSignCell::create(int section, bool isExpanded)
{
    return createWith<AllianceSignCell>(&AllianceSignCell::init, section, isExpanded);
}

bool AllianceSignCell::init(int section, bool isExpanded)
{
    // Set before setData, which compares it with its argument: a new cell thus counts as showing
    // the same section and turns its arrow with the animation.
    m_section = section;
    CCBLoadFile("AlliancePayCell", this, this);
    setData(section, isExpanded);
    observeOnStage(this, AllianceManager::helpNumChange, &AllianceSignCell::updateTipsNum);
    touchesOnStage(this, 1, Swallow::no);
    return true;
}

bool AllianceSignCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_bg, m_arrow, m_iconNode, m_nameTxt, m_panelNode, m_panelTitleNode, m_touchNode, m_tipsNode,
                 m_tipsNum);
}

void AllianceSignCell::onEnter()
{
    TableViewCell::onEnter();
    updateTipsNum(nullptr);
}

void AllianceSignCell::setData(int section, bool isExpanded)
{
    const SectionLook& look = looks[section];
    // A reused cell still holds the icon and content of its last section; without clearing, the
    // new ones would be stacked on them.
    m_panelNode->removeAllChildren();
    m_iconNode->removeAllChildren();
    m_iconNode->addChild(CCLoadSprite::createSprite(look.icon));
    m_nameTxt->setString(localText(look.title));

    // The header sits above the content: at 80 when closed, at 80 + 370 = 450 when open.
    m_panelTitleNode->setPositionY(80 + (isExpanded ? contentHeight : 0));
    const float angle = isExpanded ? 90 : 0;
    // The same section again means it was folded or unfolded, so the arrow turns visibly. A cell
    // reused for another section takes the angle at once, as nothing was opened there.
    if (section == m_section)
        m_arrow->runAction(RotateTo::create(0.1f, angle));
    else
        m_arrow->setRotation(angle);
    if (Node* content = isExpanded ? look.createContent() : nullptr)
        m_panelNode->addChild(content);
    // Last, because the arrow above needs the previous section.
    m_section = section;
}

int AllianceSignCell::openRewards() const
{
    switch (m_section)
    {
    case signIn:
        return AllianceInfo::own().allianceWageNum;
    case contribution:
        return AllianceInfo::own().allianceContributionRewardNum;
    case territoryTax:
        return AllianceInfo::own().hasTaxReward;
    default:
        // The personal section has no counter: an m_isValid of 0 stands for one open reward, other
        // values for none.
        return PortActController::getInstance()->m_isValid == 0 ? 1 : 0;
    }
}

void AllianceSignCell::updateTipsNum(RefObject* /*object*/)
{
    const int count = openRewards();
    // Zero hides the badge, and so would a count that has dropped below zero.
    m_tipsNode->setVisible(count > 0);
    m_tipsNum->setString(std::to_string(count));
}

bool AllianceSignCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return isTouchInside(m_touchNode, touch) && isTouchUnclipped(this, touch);
}

void AllianceSignCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    constexpr int longestTap = 20;
    // Just the vertical way counts, cut to whole units: 20.9 is still a tap, 21 is a scroll of the
    // list.
    if (static_cast<int>(movedY(touch)) <= longestTap)
        post(tapped, this);
}
