/*
 * Fills the profile's scrolling list with titles and figures. startInitPlayerStats waits for the
 * opening animation and then runs initPlayerStats once, which walks the areas of GeneralManager
 * and turns each area's first record into a title and the others into rows. m_rowIndex is shared
 * by addTitle and addStat and counts downwards from the top. valueOf works out each number, and
 * the rows reach the tip through showTipNode and hideTipNode.
 */
#include "view/popup/lord/RoleInfoView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/NumberLists.h"
#include "controller/ArmyController.h"
#include "controller/FunBuildController.h"
#include "controller/GameController.h"
#include "controller/GeneralManager.h"
#include "controller/LocalController.h"
#include "controller/TroopsController.h"
#include "engine/base/Log.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "engine/input/Touch.h"
#include "model/FunBuildInfo.h"
#include "model/GlobalData.h"

#include <cmath>
#include <span>

// The figures below the player's head

namespace
{
constexpr int ownAreas[] = {1, 2, 3, 4, 5, 6};
constexpr int otherPlayersArea[] = {2};

/** What the first building of the type adds by itself. */
int ofFirst(int type)
{
    // Stops at the first match, so further buildings of the type add nothing; without one the
    // result is 0.
    for (const auto& [key, building] : GlobalData::shared()->buildingMap)
        if (building.type == type)
            return building.para2;
    return 0;
}

/** Each level of these buildings has its bonuses as "id;count;effect,value", with or without a rest. */
int ofLevels(int type)
{
    int sum = 0;
    for (const auto& [key, building] : GlobalData::shared()->buildingMap)
    {
        if (building.type != type)
            continue;
        const auto levels = CCCommonUtils::splitString(building.information, "|");
        // The level is the index into the list, counted from 0; a building whose level has no
        // entry is passed over.
        if (building.level < 0 || building.level >= std::ssize(levels))
            continue;
        const auto parts = CCCommonUtils::splitString(levels[building.level], ";");
        // Only entries of exactly four parts count. At level 1, "1;1;66,10;0|2;1;66,25;0" gives
        // the parts 2, 1, "66,25" and 0, and so adds 25.
        if (parts.size() != 4)
            continue;
        const std::vector<int> bonus = numbersOf(parts[2], ",");
        if (bonus.size() == 2)
            sum += bonus[1];
    }
    return sum;
}
} // namespace

void RoleInfoView::startInitPlayerStats(float /*seconds*/)
{
    // Runs again on each tick until the animation is over, then unschedules itself so that the
    // list is built only once.
    if (!isAniComplete())
        return;
    unschedule(&RoleInfoView::startInitPlayerStats);
    initPlayerStats();
}

void RoleInfoView::initPlayerStats()
{
    m_rowIndex = 0;
    if (!m_medalIconName.empty())
    {
        // A node can have only one parent, so the medal leaves its old one before the list takes
        // it.
        m_medalNode->removeFromParent();
        m_medalNode->setPositionY(m_cellHeight * static_cast<float>(lastRow()) - byScreen(40, 80));
        m_scrollView->addChild(m_medalNode);
        addMedalParticle(m_shownMedalId);
        // The medal takes up the top of the list, so the rows begin 4 or 5 places further down.
        m_rowIndex = byScreen(4, 5);
    }
    const GeneralManager* lords = GeneralManager::getInstance();
    // The two arrays differ in length, so both are taken as spans to fit the same loop.
    for (const int area : isOwn() ? std::span<const int>(ownAreas) : otherPlayersArea)
    {
        const auto ids = lords->m_detailAreas.find(area);
        if (ids == lords->m_detailAreas.end())
            continue;
        for (int place = 0; place < std::ssize(ids->second); ++place)
        {
            // Each id listed for an area needs its record, because at() throws on a missing one.
            const AttributeInfo& record = lords->m_lordDetails.at(ids->second[place]);
            if (place == 0)
                addTitle(record);
            else
                addStat(record, place);
            ++m_rowIndex;
        }
    }
    GameController::getInstance()->removeWaitInterface();
}

/** The list has its height before its rows are counted. */
int RoleInfoView::lastRow() const
{
    // Row 0 lies at the top: with 14 as the last row, row 3 stands at 11 cell heights. Rows past
    // this number would fall below 0, so it must grow with the list, counting the places the medal
    // takes.
    return isOwn() ? 79 : 14;
}

void RoleInfoView::addTitle(const AttributeInfo& area)
{
    const float y = static_cast<float>(lastRow() - m_rowIndex) * m_cellHeight;
    Sprite* ground = CCLoadSprite::createSprite("Alliance_title.png");
    float drop = 13;
    ground->setAnchorPoint({0, 0});
    if (isHD())
    {
        const Size size = ground->getContentSize();
        constexpr float stretch = 1.5f;
        ground->setScale(1536 / size.width, stretch);
        // Keeps the title's upper edge about 82.5 above y whatever the sprite's height: 70 gives
        // 105 - 82.5, cut to 22, so the edge lies at y + 83.
        drop = std::trunc(size.height * stretch - 82.5f);
    }
    else
    {
        ground->setScaleY(0.8f);
    }
    ground->setPosition(0, y - drop);
    m_scrollView->addChild(ground);

    CCLabelQJ* label = CCLabelQJ::create(localText(area.name), byScreen(24.f, 45.f));
    label->setAnchorPoint({0.5f, 0.5f});
    label->setColor({255, 207, 164});
    const float width = label->getShownSize().width;
    label->setPosition((Director::shared()->getWinSize().width - width) / 2, y + 10);
    m_scrollView->addChild(label);
}

void RoleInfoView::addStat(const AttributeInfo& stat, int place)
{
    const int value = valueOf(stat);
    std::string text = CC_CMDITOA(value);
    // A value of 15 with show 0 becomes "15%", and buff 1 or 2 makes it "-15%" or "+15%".
    if (stat.show == 0)
        text += "%";
    if (stat.buff == 1 || stat.buff == 2)
        text = (stat.buff == 1 ? "-" : "+") + text;
    LOG_INFO("%s %d", localText(stat.name).c_str(), value);

    // Places start at 1 after the title, so the first row of every area has the background.
    RoleCell* row = RoleCell::create(localText(stat.name), text, place % 2);
    row->m_description = localText(stat.description);
    row->m_delegate = this;
    row->setAnchorPoint({0, 0.5f});
    row->setPosition(0, static_cast<float>(lastRow() - m_rowIndex) * m_cellHeight);
    m_scrollView->addChild(row);
}

int RoleInfoView::valueOf(const AttributeInfo& stat) const
{
    const int counted = player().getAttributeByKey(stat.effect);
    // -1 means that the player's attributes hold no such key; any other number is final and skips
    // the sums below.
    if (counted != -1)
        return counted;
    int sum = 0;
    for (const int effect : numbersOf(stat.effect, "|"))
        sum += static_cast<int>(CCCommonUtils::getEffectValueByNum(effect));

    ArmyController* army = ArmyController::getInstance();
    // The whole key is compared, not its single numbers. Some keys replace the sum with a
    // controller's own figure; 131, 125 and 66 add to it, so a sum of 10 with 25 from ofLevels
    // shows 35.
    if (stat.effect == "73|57")
        return army->getMaxNumByType(ArmyController::woundedRoom, false);
    if (stat.effect == "56")
        return TroopsController::getInstance()->getMaxSoilder();
    if (stat.effect == "131")
        return sum + army->getMaxNumByType(ArmyController::soldierRoom, false) +
               FunBuildController::getInstance()->m_trainBase;
    if (stat.effect == "125")
        return sum + ofFirst(FunBuildController::wall);
    if (stat.effect == "88")
        return army->getMaxNumByType(ArmyController::trapRoom, false);
    if (stat.effect == "66")
        return sum + ofLevels(FunBuildController::militaryTent);
    return sum;
}

void RoleInfoView::showTipNode(const std::string& name, const std::string& description, Touch* touch)
{
    LOG_INFO("showTipNode");
    m_desName->setString(name);
    m_desLabel->setString(description);
    m_tipNode->setVisible(true);
    // The tip follows the finger's height with a fixed offset: a touch at 800 puts it at 120 with
    // the smaller one.
    m_tipNode->setPositionY(touch->getLocation().y - byScreen(680, 924));
}

void RoleInfoView::hideTipNode()
{
    m_tipNode->setVisible(false);
}
