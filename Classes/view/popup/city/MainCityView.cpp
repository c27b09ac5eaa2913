/*
 * Builds the popup that lists the city's income and the four rows it consists of. The popup's init
 * loads the layout, puts a scroll view into m_infoList and lets updateInfo stack the rows in it.
 * Each row works out its own figures through ResourceIncome and does so again on every
 * resourcesUpdate notice it gets. In both classes the layout has to be loaded first, since that
 * fills the bound members which the later steps use. The defence button goes a separate way: its
 * request is answered into GlobalData and changes no row.
 */
#include "view/popup/city/MainCityView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/CityDefenseCommands.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/RewardController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "view/popup/buildings/BuildingTitle.h"
#include "view/popup/city/ResourceIncome.h"
#include "view/shapes/ListView.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Request.h"
#include "view/shapes/Sheets.h"

#include <cmath>

namespace
{
using enum RewardController::RewardType;

// Takes the position of the earlier label as its left edge: at x 20 with a shown width of 35, the
// next one starts at 55. The earlier label therefore needs its final text and place before the
// call.
void placeBehind(CCLabelQJ* label, const CCLabelQJ* before)
{
    label->setPositionX(before->getPositionX() + before->getShownSize().width);
}
} // namespace

MainCityView* MainCityView::create(int buildKey)
{
    return createWith<MainCityView>(&MainCityView::init, buildKey);
}

bool MainCityView::init(int buildKey)
{
    PopupBaseView::init();
    loadSheets({1000});
    setIsHDPanel(true);
    m_buildKey = buildKey;
    loadLayout(this, "MainCityView02");
    if (isHD())
        setContentSize(Director::shared()->getWinSize());
    setTitleName(buildingTitle(FunBuildController::getInstance()->getFunbuildById(buildKey)));
    m_nameDefLabel->setString(localText("102206"));
    if (!isHD())
    {
        // The old height is kept because changeBGMaxHeight works on the background itself. The
        // list then grows by the difference: from 600 to 750 it gains 150.
        const float height = m_buildBG->getContentSize().height;
        changeBGMaxHeight(m_buildBG);
        growDownward(m_infoList, m_buildBG->getContentSize().height - height);
    }
    // updateInfo adds the rows to this view and compares them with the height of m_infoList, so
    // both the resizing above and this line come before it.
    m_scrollView = scrollIn(m_infoList);
    m_defArmyNode->removeFromParent();
    updateInfo();
    return true;
}

bool MainCityView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_infoList, m_buildBG, m_defArmyNode, m_defBtn, m_defLabel, m_fireLabel, m_defbarLabel,
                 m_nameDefLabel, m_defbar);
}

ControlHandler MainCityView::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickAddDefense", &MainCityView::onClickAddDefense);
}

void MainCityView::updateInfo()
{
    float y = 0;
    for (const int resource : {stone, iron, food, wood}) // from the bottom up
    {
        ResInfoCell* row = ResInfoCell::create(resource, m_buildKey);
        row->setPosition(byScreen(10, 50), y);
        row->setTouchNode(m_infoList);
        m_scrollView->addChild(row);
        // Also adds up the height of the content: after four rows y is 4 * 145 = 580, or 4 * 280 =
        // 1120 with the larger step.
        y += byScreen(145, 280);
    }
    // Rows that fit, even exactly, leave nothing to scroll.
    if (y <= m_infoList->getContentSize().height)
        m_scrollView->setTouchEnabled(false);
    showFromTop(m_scrollView, y);
}

void MainCityView::onClickAddDefense(RefObject* /*sender*/, unsigned /*event*/)
{
    // Switched off before the request goes out, so that a second tap can't send another one while
    // the answer is awaited.
    m_defBtn->setEnabled(false);
    m_defBtn->setColor({166, 166, 166});
    request(this, new AddDefenseCommand).then(&MainCityView::onUpdateDefenseCallback);
}

// The first two values come from the answer. The third is the world time at which the answer is
// handled, not one that the answer brings.
void MainCityView::onUpdateDefenseCallback(ValueDict* params)
{
    GlobalData* global = GlobalData::shared();
    global->cityDefenceValue = params->getInt("cityDefValue");
    global->lastCityDefTime = params->getDouble("lastCityDefTime");
    global->cityFireBaseTime = WorldController::getInstance()->getTime();
}

// A resource

ResInfoCell* ResInfoCell::create(int resType, int /*buildKey*/)
{
    return createWith<ResInfoCell>(&ResInfoCell::init, resType);
}

bool ResInfoCell::init(int resType)
{
    CCBLoadFile("ResInfoCell", this, this);
    // Stored before the next two calls, as both look up the resource by it.
    m_resType = resType;
    showIcon();
    // Called by hand for the first figures; later calls come from the notice, whose argument is
    // ignored.
    updateInfo(nullptr);
    observeOnStage(this, ResourceInfo::resourcesUpdate, &ResInfoCell::updateInfo);
    touchesOnStage(this, 2, Swallow::yes);
    return true;
}

bool ResInfoCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_iconNode, m_info1Node, m_info2Node, m_mianNode, m_info1TitleLabel, m_info2TitleLabel,
                 m_info1Label, m_info2Label, m_info3Label, m_info4Label, m_info5Label, m_lockNameLabel,
                 m_lockInfoLabel, m_lockNode);
}

ControlHandler ResInfoCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("onClickMoreBtn", &ResInfoCell::onClickMoreBtn);
}

void ResInfoCell::showIcon()
{
    m_iconNode->removeAllChildren();
    std::string icon = CCCommonUtils::getResourceIconByType(m_resType);
    // Puts "_hd" before the extension: "a.png" becomes "a_hd.png". A name without a dot gives a
    // single part and stays as it is.
    if (isHD() && CCCommonUtils::getIsHDViewPort())
        if (const std::vector<std::string> parts = CCCommonUtils::splitString(icon, "."); parts.size() > 1)
            icon = parts[0] + "_hd." + parts[1];
    // Without a sprite the icon's place stays empty and the row still works.
    if (Sprite* sprite = CCLoadSprite::createSprite(icon))
    {
        CCCommonUtils::setSpriteMaxSize(sprite, byScreen(80, 170), true);
        m_iconNode->addChild(sprite);
    }
}

// Fills the titles for both states, then shows either the lock or the income. It can run any
// number of times, because it sets each text and visibility anew.
void ResInfoCell::updateInfo(RefObject* /*unused*/)
{
    const std::string name = CCCommonUtils::getResourceNameByType(m_resType);
    m_info1TitleLabel->setString(localText("102134", {name}));
    m_info2TitleLabel->setString(localText("102125"));
    m_info3Label->setString("/h");
    m_info5Label->setString("/h");
    m_lockNameLabel->setString(name);

    const ResourceIncome income(m_resType);
    // Reaching the level is enough: with an openLevel of 5 a castle of level 4 is locked and one
    // of level 5 is not.
    const bool isLocked = income.openLevel > FunBuildController::getInstance()->getMainCityLv();
    m_lockNode->setVisible(isLocked);
    m_info1Node->setVisible(!isLocked);
    m_info2Node->setVisible(false);
    if (isLocked)
    {
        m_lockInfoLabel->setString(localText("102299", {std::to_string(income.openLevel)}));
        return;
    }
    // The percentage bonus is the start value for the boosts. With a base of 1000 and an effect of
    // 25 it is 25000 / 100 = 250, so without boosted buildings the row shows 1250. The cast drops
    // fractions.
    const float bonus = static_cast<float>(income.base) * income.effect;
    showIncome(income.base + income.getBoostBonus(static_cast<int>(bonus / 100.0)));
}

// The order matters: the amount is set before anything is placed by its width, and the second
// label is placed before the third, which starts from it.
void ResInfoCell::showIncome(int income)
{
    m_info2Label->setString("");
    m_info1Label->setString(CC_CMDITOA(income));
    placeBehind(m_info2Label.operator->(), m_info1Label.operator->());
    placeBehind(m_info3Label.operator->(), m_info2Label.operator->());
}

/** Nothing happens for a tap, but it goes no further. */
bool ResInfoCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // The clip node is tested first, so that isTouchInside is not asked about a missing one. Both
    // areas must hold the touch, because a row scrolled out of the list still exists and would
    // otherwise catch taps beside it.
    return m_clipNode && isTouchInside(m_clipNode.get(), touch) && isTouchInside(m_mianNode, touch);
}
