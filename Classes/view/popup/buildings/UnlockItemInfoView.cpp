/*
 * Shows what a building's next level unlocks as pictures that can be tapped, and the small panel
 * that a tap opens. A cell works out its icon name once while it is set up and keeps it, so the
 * panel shows the same picture without another lookup. The cell fetches name and description only
 * at the tap and passes them on; the panel just displays what it is given.
 */
#include "view/popup/buildings/UnlockItemInfoView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "engine/base/BoxedValue.h"
#include "engine/base/Log.h"
#include "engine/director/Director.h"
#include "engine/draw/Sprite.h"
#include "model/ArmyInfo.h"
#include "model/GlobalData.h"
#include "view/shapes/OnStage.h"

#include <cstdlib>
#include <map>

namespace
{
using enum FunBuildController::Type;

constexpr int tipSheet = 11;
/** A finger that moved farther drags the strip. */
constexpr int tapDistance = 10;

/** What the castle unlocks is shown as on the quests' pictures. */
const std::map<int, const char*> questIcons{
    {market, "quest_Market_icon1.png"},
    {embassy, "quest_Embassy_icon1.png"},
    {academy, "quest_College_icon1.png"},
    {depot, "quest_Depot_icon1.png"},
    {hallOfWar, "quest_Hall of War_icon1.png"},
    {militaryTent, "quest_Military Tent_icon1.png"},
    {hospital, "quest_Hospital_icon1.png"},
    {quarry, "quest_Mithril Mine_icon1.png"},
    {ironMine, "quest_Iron Mine_icon1.png"},
    {trapWorkshop, "quest_Fortress_icon1.png"},
    {turret, "quest_Turret_icon1.png"},
    {barracks, "quest_Barrack_icon1.png"},
    {stable, "quest_Stable_icon1.png"},
    {archeryRange, "quest_Range_icon1.png"},
    {siegeWorkshop, "quest_Chariot Plant_icon1.png"},
    {drillGround, "quest_Drill Grounds_icon1.png"},
    {wishingWell, "quest_Wishing well_icon1.png"},
    {forge, "quest_Blacksmith_icon1.png"},
};

// Takes whole building types only: an id that carries a level in its last three digits, such as
// one ending in 005, fails the remainder test even when it lies within the range.
bool trainsSoldiers(int buildType)
{
    return buildType >= barracks && buildType <= siegeWorkshop && buildType % 1000 == 0;
}
} // namespace

UnLockItemCell* UnLockItemCell::create(int buildType, const std::string& unlockId, Node* clipNode)
{
    return createWith<UnLockItemCell>(&UnLockItemCell::init, buildType, unlockId, clipNode);
}

bool UnLockItemCell::init(int buildType, const std::string& unlockId, Node* clipNode)
{
    // The size has to be set before the pictures are added, because addPicture centres them in it.
    setContentSize(byScreen(Size(180, 120), Size(410, 273)));
    m_buildType = buildType;
    m_unlockId = unlockId;
    m_clipNode = clipNode;
    m_iconName = findIcon();
    const int size = byScreen(120, 273);
    // Added before the icon so that it lies behind it.
    if (trainsSoldiers(buildType))
        addPicture("bnt_02.png", size);
    addPicture(m_iconName, size);
    touchesOnStage(this, 1, Swallow::yes);
    return true;
}

// Chooses the frame in three ways. For the castle the quest picture wins, and an id without one
// falls back to its "pic" property with the building style appended, so "abc" in style 2 gives
// "abc_2.png". Buildings that train soldiers show the soldier's head, and the rest use the common
// icon of the id.
std::string UnLockItemCell::findIcon() const
{
    if (m_buildType == mainCity)
    {
        const auto icon = questIcons.find(wholeOf(m_unlockId));
        if (icon != questIcons.end())
            return icon->second;
        return CCCommonUtils::getPropById(m_unlockId, "pic") + "_" +
               std::to_string(GlobalData::shared()->buildingPicStyle) + ".png";
    }
    if (!trainsSoldiers(m_buildType))
        return CCCommonUtils::getIcon(m_unlockId);
    ArmyInfo soldier; // the player may have none of them yet
    soldier.armyId = m_unlockId;
    return soldier.getHeadIcon();
}

void UnLockItemCell::addPicture(const std::string& frame, int size)
{
    Sprite* picture = CCLoadSprite::createSprite(frame);
    CCCommonUtils::setSpriteMaxSize(picture, size, true);
    const Size& box = getContentSize();
    // Halves are cut to whole numbers: a box 273 high puts the centre at 136, not 136.5.
    picture->setPosition(static_cast<float>(static_cast<int>(box.width) / 2),
                         static_cast<float>(static_cast<int>(box.height) / 2));
    addChild(picture);
}

bool UnLockItemCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // The clip node is held weakly, so a cell that outlives it refuses touches. The second test
    // keeps out touches on parts of the strip scrolled out of view, the third those on
    // neighbouring cells.
    if (!m_clipNode || !isTouchInside(m_clipNode.get(), touch) || !isTouchInside(this, touch))
        return false;
    m_touchStartX = static_cast<int>(touch->getLocation().x);
    return true;
}

void UnLockItemCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // Only sideways movement counts. Ending 10 away from the start still opens the panel, 11 away
    // does not.
    if (abs(static_cast<int>(touch->getLocation().x) - m_touchStartX) > tapDistance)
        return;
    LOG_INFO("show item info");
    const std::string text = localText(CCCommonUtils::getPropById(m_unlockId, "description"));
    openPopup(UnlockItemInfoView::create(CCCommonUtils::getNameById(m_unlockId), text, m_iconName));
}

// The panel

UnlockItemInfoView* UnlockItemInfoView::create(const std::string& title, const std::string& text,
                                               const std::string& icon)
{
    return createWith<UnlockItemInfoView>(&UnlockItemInfoView::init, title, text, icon);
}

bool UnlockItemInfoView::init(const std::string& title, const std::string& text, const std::string& icon)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    // The clean function undoes this load, so both calls need the same index.
    CCLoadSprite::doResourceByCommonIndex(tipSheet, true);
    setCleanFunction([] { CCLoadSprite::doResourceByCommonIndex(tipSheet, false); });
    loadLayout(this, "qiandaoTips", Director::shared()->getWinSize());

    Sprite* picture = CCLoadSprite::createSprite(icon);
    CCCommonUtils::setSpriteMaxSize(picture, byScreen(130, 260), true);
    // The bound nodes are filled in by loadLayout, so the content can be set only after it.
    m_picNode->addChild(picture);
    m_nameLabel->setString(title);
    m_desLabel->setString(text);
    closeBeside(this, m_touchNode);
    return true;
}

bool UnlockItemInfoView::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    // A new bound field has to be listed here too, or its node from the layout won't reach it.
    return bindMembers(this, target, name, node)
        .MEMBERS(m_touchNode, m_bgNode, m_picNode, m_nameLabel, m_desLabel, m_mainNode, m_bcNode,
                 m_bottomNode);
}
