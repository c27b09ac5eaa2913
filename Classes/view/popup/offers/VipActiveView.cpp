/*
 * Fills a popup with the benefits of the VIP level after the player's own and offers two ways on:
 * a panel for using a VIP item, or just closing. init derives the level from the points,
 * findBenefits collects that level's effects in m_benefits, and the list makes its rows from
 * there. The rows depend on one another: the first one fixes where the marks stand, and the others
 * take over that x.
 */
#include "view/popup/offers/VipActiveView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/LocalController.h"
#include "engine/base/ValueDict.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "view/popup/items/UseToolView.h"
#include "view/popup/offers/VipEffect.h"
#include "view/popup/offers/VipUtil.h"
#include "view/shapes/ListView.h"
#include "view/shapes/Sheets.h"

#include <algorithm>

static constexpr Size rowSize = {500, 130};

VipActiveView* VipActiveView::create()
{
    return createWith<VipActiveView>(&VipActiveView::init);
}

bool VipActiveView::init()
{
    constexpr int lastWithNext = 9;
    PopupBaseView::init();
    useSheets(this, {6, 105, 500});
    loadLayout(this, "VipActiveView");

    const int points = player().vipPoints;
    // Points below the least count as level 0 without asking VipUtil.
    const int level = points < VipConstants::leastPoints ? 0 : VipUtil::getVipLevel(points);
    const std::string title = localText("103001", {std::to_string(level)});
    m_titleLabel1->setString(title);
    m_titleLabel2->setString(title);
    m_desLabel->setString(localText("103053"));
    setButtonTitle(m_activeBtn, localText("103003").c_str(), 0.9f, 0.75f, false);
    setButtonTitle(m_cancelBtn, localText("103054").c_str(), 0.9f, 0.75f, false);

    // Level 3 shows what 4 gives; from 9 upwards it is level 10, the highest one looked up here.
    // This has to come before reloadData, as the list takes its rows from m_benefits.
    findBenefits(std::min(level, lastWithNext) + 1);
    m_table = ListView::in(
        m_nodeList, rowSize, [this] { return m_benefits.size(); },
        [this](int i) { return m_table->cell<VipActiveCell>(m_benefits[i]); });
    m_table->setTouchPriority(1);
    m_table->reloadData();
    closeBeside(this, m_nodeTouch);
    return true;
}

void VipActiveView::findBenefits(int level)
{
    // Records count from the offset itself: level 1 uses the offset, level 10 the offset plus 9.
    const std::string record = std::to_string(VipConstants::VIP_DATA_ID_OFFSET + level - 1);
    for (const VipEffect& effect : vipEffects)
    {
        const int value = VipUtil::getVipItemValueByKey(record, effect.key);
        // The index numbers the kept entries without gaps, so the first one shown has 0, on which
        // VipActiveCell::setData relies.
        if (value > 0 && effect.unit != VipEffect::stamina)
            m_benefits.push_back({&effect, value, static_cast<int>(m_benefits.size())});
    }
}

void VipActiveView::onActiveBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    openPanel(UseToolView::create("use.vip.activity", ValueDict::create(), "103004"));
    closeSelf();
}

void VipActiveView::onCloseBtnClick(RefObject* /*sender*/, unsigned /*event*/)
{
    closeSelf();
}

bool VipActiveView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_activeBtn, m_cancelBtn, m_titleLabel1, m_titleLabel2, m_desLabel, m_nodeList, m_nodeTouch);
}

ControlHandler VipActiveView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onActiveBtnClick", &VipActiveView::onActiveBtnClick)
        .does("onCloseBtnClick", &VipActiveView::onCloseBtnClick);
}

// A row

VipActiveCell* VipActiveCell::create(const VipBenefitStruct& benefit)
{
    return createWith<VipActiveCell>(&VipActiveCell::init, benefit);
}

bool VipActiveCell::init(const VipBenefitStruct& benefit)
{
    loadLayout(this, "VipActiveCell", rowSize);
    setData(benefit);
    return true;
}

/** The first row stands in the middle below its name; the marks of all others lie below its own. */
void VipActiveCell::setData(const VipBenefitStruct& benefit)
{
    constexpr float gap = 5;
    // Shared by the rows and kept between calls, so row 0 has to be filled before the others for
    // them to line up with it.
    static float markX = 0;
    m_lblName->setString(benefit.effect->name());
    m_lblNum->setString(benefit.effect->valueText(benefit.value));
    // A cell that is filled again still holds the picture of its former benefit.
    m_sprPic->removeAllChildren();
    m_sprPic->addChild(
        CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(benefit.effect->icon), 100, false));

    const float mark = m_sprAdd->getContentSize().width;
    if (benefit.index == 0)
    {
        const float value = m_lblNum ? m_lblNum->getShownSize().width : 0;
        // Centres mark, gap and number as a group: with the name at 250, a number 60 wide and a
        // mark 20 wide, markX is 250 - 42.5 + 10 = 217.5 and the number starts at 232.5, so the
        // group runs from 207.5 to 292.5.
        markX = m_lblName->getPositionX() - (value + mark + gap) / 2 + mark / 2;
    }
    m_sprAdd->setPositionX(markX);
    m_lblNum->setPositionX(markX + mark / 2 + gap);
}

bool VipActiveCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_sprPic, m_lblName, m_lblNum, m_sprAdd);
}
