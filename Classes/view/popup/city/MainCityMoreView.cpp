/*
 * Fills a scrolling popup with the income of one resource, adding rows from the bottom to the top.
 * init loads the layout and makes the scroll view; updateInfo then works out the total bonus and
 * has place stack the rows: buildings lowest, then the bonuses, then the whole income. m_rowY
 * carries the height reached from one call to the next, so the order of the calls is the order on
 * screen, read upwards. The row types load layouts of their own and fill the labels in init.
 */
#include "view/popup/city/MainCityMoreView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/FunBuildController.h"
#include "controller/GeneralManager.h"
#include "controller/LocalController.h"
#include "engine/control/ScrollView.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"
#include "view/popup/city/MainCityView.h"
#include "view/popup/city/ResourceIncome.h"
#include "view/popup/city/TmpBuildCell.h"
#include "view/shapes/ListView.h"

#include <algorithm>

namespace
{
constexpr int noResource = -1;

// The fraction is cut off, not rounded: 12.9 gives 12.
std::string perHour(float value)
{
    return CC_CMDITOA(static_cast<int>(value)) + "/h";
}
} // namespace

MainCityMoreView* MainCityMoreView::create(int /*unused*/, int resType)
{
    return createWith<MainCityMoreView>(&MainCityMoreView::init, resType);
}

bool MainCityMoreView::init(int resType)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    m_resType = resType;
    loadLayout(this, "MainCityMoreView");
    if (isHD())
        setContentSize(Director::shared()->getWinSize());
    // The list is grown before scrollIn makes the scroll view from it, so that the view starts
    // from the final size.
    if (!isHD())
        growDownward(m_infoList, stretchBG(m_buildBG));
    m_scrollView = scrollIn(m_infoList);
    updateInfo();
    return true;
}

bool MainCityMoreView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_buildBG, m_infoList);
}

void MainCityMoreView::doWhenClose()
{
    openPanel(MainCityView::create(FunBuildController::mainCityKey));
}

// From the bottom up

void MainCityMoreView::place(Node* row, float x, float height)
{
    row->setPosition(x, m_rowY);
    m_scrollView->addChild(row);
    // The height is the step to the next row and is not measured from the row; too small a step
    // would let rows overlap.
    m_rowY += height;
}

void MainCityMoreView::updateInfo()
{
    const ResourceIncome income(m_resType);
    const int boost = income.getBoostBonus();
    addBuildings(income);
    m_rowY += 20;
    // A fixed boost plus a percentage of the base: with a base of 2000, an effect of 25 and a
    // boost of 100 it is 100 + 500 = 600.
    const auto total = static_cast<float>(
        boost + static_cast<double>(static_cast<float>(income.base) * income.effect) / 100);

    // Goes in before the rows that stand on it, while its size is not yet known. The 20 taken off
    // cancels the gap just added, so it starts where the buildings end.
    NineSprite* ground = CCLoadSprite::createScale9Sprite("UI_frame_shense.png");
    ground->setAnchorPoint({0, 0});
    ground->setPosition(0, m_rowY - 20);
    m_scrollView->addChild(ground);
    const float groundY = m_rowY;
    if (m_resType != noResource)
        addBonuses(income, boost, total);
    const float height = m_rowY - groundY;
    m_rowY += 10;
    const float pitch = byScreen(150, 270);
    place(ResMoreInfoCell::create(m_resType, "", income.base, static_cast<int>(total)), byScreen(50, 0),
          pitch + 20);
    // With the first numbers of byScreen the bonuses take 4 * 50 + 40 + 40 = 280, which makes the
    // ground 280 + 150 + 40 = 470 high. Without a resource the bonuses add nothing and 190 remain.
    ground->setContentSize({byScreen(640.f, 1496.f), height + pitch + byScreen(40, 100)});
    showFromTop(m_scrollView, m_rowY);
}

void MainCityMoreView::addBuildings(const ResourceIncome& income)
{
    std::vector<std::pair<int, int>> buildings; // levels and keys
    for (const auto& [key, building] : GlobalData::shared()->buildingMap)
        if (building.type == income.buildingType)
            buildings.emplace_back(building.level, key);
    // Sorted by level and then by key, lowest first; as rows go upwards, levels 3, 7 and 12 show
    // 12 at the top.
    std::ranges::sort(buildings);
    for (const auto& [level, key] : buildings)
    {
        TmpBuildCell* row = TmpBuildCell::create(key, income.effect);
        row->setTouchNode(m_infoList);
        place(row, 0, byScreen(150, 270) + 10);
    }
}

void MainCityMoreView::addBonuses(const ResourceIncome& income, int boost, float total)
{
    const float vip = CCCommonUtils::getVipEffectValueByNum(income.effectNumber);
    const float lord = GeneralManager::getInstance()->getValueByEffect(income.effectNumber);
    // The third bonus is what the VIP and lord parts leave of the effect, so the four add up to
    // the total. With base 2000, effect 25, lord 8, VIP 5 and boost 100 they are 100, 160, 240 and
    // 100, together 600.
    const auto partOf = [&](float effect) { return static_cast<float>(income.base) * effect / 100; };
    const std::pair<const char*, float> bonuses[] = {{"102300", static_cast<float>(boost)},
                                                     {"118000", partOf(lord)},
                                                     {"102175", partOf(income.effect - vip - lord)},
                                                     {"102189", partOf(vip)}};
    const float x = byScreen(120, 300);
    const float line = byScreen(50, 80);
    for (const auto& [title, value] : bonuses)
        place(TmpInfoCell::create(localText(title), perHour(value), value, total), x, line);
    const float indent = byScreen(50, 100);
    place(TmpMsgCell::create(localText("102190"), perHour(total)), x - indent, line - byScreen(10, 30));
    place(TmpMsgCell::create(localText("102304"), CC_CMDITOA(income.base) + "/h"), x - indent, line - 10);
}

// The rows

ResMoreInfoCell* ResMoreInfoCell::create(int resType, const std::string& /*unused*/, int base, int bonus)
{
    return createWith<ResMoreInfoCell>(&ResMoreInfoCell::init, resType, base + bonus);
}

bool ResMoreInfoCell::init(int resType, int income)
{
    CCBLoadFile("ResMoreInfoCell02", this, this);
    m_nameLabel->setString(localText("102134", {CCCommonUtils::getResourceNameByType(resType)}));
    Sprite* icon = CCLoadSprite::createSprite(CCCommonUtils::getResourceIconByType(resType));
    CCCommonUtils::setSpriteMaxSize(icon, byScreen(80, 160), true);
    m_picNode->addChild(icon);
    m_valueLabel->setString(CC_ITOA(income));
    m_effLabel->setString("");
    m_hLabel->setString("/h");
    // Measured after the number is set, as the unit has to follow its last digit. The effect label
    // is empty, so it can share the place.
    const float x = m_valueLabel->getPositionX() + m_valueLabel->getShownSize().width;
    m_effLabel->setPositionX(x);
    m_hLabel->setPositionX(x);
    return true;
}

bool ResMoreInfoCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .MEMBERS(m_nameLabel, m_valueLabel, m_effLabel, m_hLabel, m_picNode);
}

// The bar's share is value / total, 160 / 600 being about 0.27. A total of 0 or less gives 0
// instead of a division by zero.
TmpInfoCell* TmpInfoCell::create(const std::string& title, const std::string& valueText, float value,
                                 float total)
{
    return createWith<TmpInfoCell>(&TmpInfoCell::init, title, valueText, total > 0 ? value / total : 0);
}

bool TmpInfoCell::init(const std::string& title, const std::string& valueText, float share)
{
    CCBLoadFile("TmpInfoCell", this, this);
    m_msg1Label->setString(title);
    m_msg2Label->setString(valueText);
    m_bar->setScaleX(share);
    return true;
}

bool TmpInfoCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_msg1Label, m_msg2Label, m_bar, m_bgFrame);
}

TmpMsgCell* TmpMsgCell::create(const std::string& title, const std::string& valueText)
{
    return createWith<TmpMsgCell>(&TmpMsgCell::init, title, valueText);
}

bool TmpMsgCell::init(const std::string& title, const std::string& valueText)
{
    // Loading comes first: it binds the labels that the next lines write to.
    CCBLoadFile("TmpMsgCell", this, this);
    m_msg1Label->setString(title);
    m_msg2Label->setString(valueText);
    return true;
}

bool TmpMsgCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_msg1Label, m_msg2Label);
}
