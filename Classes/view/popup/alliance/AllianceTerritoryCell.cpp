/*
 * Fills one pair of building slots from their records and answers taps on them. The records are
 * stored first, the layout then binds the nodes, and only after that is each slot filled as
 * locked, unplaced or placed, or hidden when it has no record. The touch code does not work out
 * that state again: it reads which nodes the filling left visible, so a change to what is shown
 * also changes what a tap does. Placing passes a record's details on through WorldController, or
 * opens the banner panel for a flag.
 */
#include "view/popup/alliance/AllianceTerritoryCell.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "engine/control/HitTest.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "model/AllianceTerritoryInfo.h"
#include "model/GlobalData.h"
#include "view/popup/alliance/TerritoryBannerChoseView.h"
#include "view/popup/alliance/TerritoryUnlockTipsView.h"
#include "view/popup/world/GoToTile.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <cmath>

namespace
{
constexpr Color3B textColor = {198, 190, 178};
// The comparison is inclusive, so rank 4 itself may place and rank 3 may not.
constexpr int firstPlacingRank = 4;
constexpr float shortTextRise = 24; // of a text that stands alone

void hintInMiddle(const char* textId)
{
    CCCommonUtils::flyHint("", "", localText(textId), 3, 0, true);
}

void show(CCLabelQJ* label, const std::string& text, const Color3B& color = textColor)
{
    label->setVisible(true);
    label->setString(text);
    label->setColor(color);
}

void hide(std::initializer_list<Node*> nodes)
{
    for (Node* node : nodes)
        node->setVisible(false);
}

std::string pictureOf(const AllianceTerritoryInfo& info)
{
    // Indexed by resType: 0 is wood, 1 stone, 2 iron, 3 food. The order has to match those
    // numbers, not the order in which the mines are listed on screen.
    constexpr const char* mines[] = {"territory_resource_wood.png", "territory_resource_stone.png",
                                     "territory_resource_iron.png", "territory_resource_food.png"};
    switch (info.type)
    {
    case AllianceTerritoryInfo::fortress:
        return "territory_building_lv1.png";
    case AllianceTerritoryInfo::superMine:
        // A resType outside 0 to 3 gives an empty name instead of reading past the array.
        return info.resType >= 0 && info.resType < std::ssize(mines) ? mines[info.resType] : "";
    case AllianceTerritoryInfo::warehouse:
        return "territory_warehouse0.png";
    default:
        // Turrets and flags both end up here and share one picture.
        return "territory_tower0.png";
    }
}

/** What an unplaced one is for. */
const char* purposeOf(int type)
{
    switch (type)
    {
    case AllianceTerritoryInfo::fortress:
        return "115384";
    case AllianceTerritoryInfo::superMine:
        return "115383";
    case AllianceTerritoryInfo::turret:
        return "115411";
    case AllianceTerritoryInfo::warehouse:
        return "115446";
    default:
        return "115535";
    }
}

/** Null for a state that the kind does not know. */
const char* stateTextOf(const AllianceTerritoryInfo& info)
{
    // All four tables are indexed by stat and need the same length, because the one range check
    // below, made against this table, guards the other three as well. A new state therefore needs
    // an entry in each of them.
    constexpr const char* conquerable[] = {"115305", "115306", "115307", "115308",
                                           "115309", "115310", "115311"};
    constexpr const char* mines[] = {"115305", "115306", nullptr, "115381", "115381", nullptr, "115380"};
    constexpr const char* turrets[] = {"115305", "115306", nullptr, "115409", nullptr, nullptr, nullptr};
    constexpr const char* warehouses[] = {"115305", "115306", nullptr, "115448", nullptr, nullptr, nullptr};
    if (info.stat < 0 || info.stat >= std::ssize(conquerable))
        return nullptr;
    // A turret with stat 3 gives "115409", while stat 4 gives null, which fillPlaced turns into an
    // empty label. Fortresses and flags take the default table, where each of the seven states has
    // a text.
    switch (info.type)
    {
    case AllianceTerritoryInfo::superMine:
        return mines[info.stat];
    case AllianceTerritoryInfo::turret:
        return turrets[info.stat];
    case AllianceTerritoryInfo::warehouse:
        return warehouses[info.stat];
    default:
        return conquerable[info.stat];
    }
}

/** The defence, or what a finished mine or warehouse holds. */
std::string contentOf(const AllianceTerritoryInfo& info)
{
    const auto state = static_cast<AAreaState>(info.stat);
    // A mine in another state, such as one still being built, falls through to the defence at the
    // end.
    if (info.type == AllianceTerritoryInfo::superMine &&
        (state == AAreaState::ungarrisoned || state == AAreaState::damaged || state == AAreaState::depleting))
        return localText("115382") + CC_CMDITOA(info.tq);
    if (info.type == AllianceTerritoryInfo::warehouse && state == AAreaState::ungarrisoned)
        return localText("115449") + CC_CMDITOA(info.storedResource);
    return localText("115345", {CC_CMDITOA(info.curDef)});
}

/** The server names no banner. */
std::string nameOf(const AllianceTerritoryInfo& info)
{
    const bool isUnnamedBanner = info.name.empty() && info.type == AllianceTerritoryInfo::flag;
    return isUnnamedBanner ? AllianceTerritoryInfo::getBannerName() : info.name;
}

// Asked in two places that must agree: fillUnplaced disables the button by it, and touched uses it
// to explain a tap on that disabled button.
bool canPlaceBuildings()
{
    return AllianceInfo::own().rank >= firstPlacingRank;
}
} // namespace

AllianceTerritoryCell* AllianceTerritoryCell::create(unsigned tileIndex, AllianceTerritoryInfo* first,
                                                     AllianceTerritoryInfo* second)
{
    return createWith<AllianceTerritoryCell>(&AllianceTerritoryCell::init, tileIndex, first, second);
}

// Defaulted here, where AllianceTerritoryInfo is a complete type; the header only declares its
// name although the slots hold references to it.
AllianceTerritoryCell::~AllianceTerritoryCell() = default;

bool AllianceTerritoryCell::init(unsigned tileIndex, AllianceTerritoryInfo* first,
                                 AllianceTerritoryInfo* second)
{
    m_tileIndex = tileIndex;
    m_slots[0].info = first;
    m_slots[1].info = second;
    useSheets(this, {504, 502});
    CCBLoadFile("AllianceTerritoryCell", this, this);
    touchesOnStage(this, 2, Swallow::yes);
    // This has to follow the loading of the layout, since fill uses the nodes that
    // onAssignCCBMemberVariable binds during it.
    for (Slot& slot : m_slots)
        fill(slot);
    return true;
}

// The layout holds each slot part twice under names that differ in a final digit: m_nameLabel1
// goes to m_slots[0] and m_nameLabel2 to m_slots[1]. The loop tries the name against both slots,
// and what neither takes is tried as the unnumbered m_hintBGNode.
bool AllianceTerritoryCell::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    int number = 0;
    for (Slot& slot : m_slots)
    {
        ++number;
        const auto named = [number](const char* stem) { return stem + std::to_string(number); };
        if (bindMembers(this, target, name, node)
                .as(named("m_nameLabel"), slot.nameLabel)
                .as(named("m_placeLabel"), slot.placeLabel)
                .as(named("m_statPlaceLabel"), slot.statPlaceLabel)
                .as(named("m_defLabel"), slot.defLabel)
                .as(named("m_coordLabel"), slot.coordLabel)
                .as(named("m_statUnplaceLabel"), slot.statUnplaceLabel)
                .as(named("m_lockTipLabel"), slot.lockTipLabel)
                .as(named("m_infoBgPlace"), slot.infoBgPlace)
                .as(named("m_statBgPlace"), slot.statBgPlace)
                .as(named("m_coordIcon"), slot.coordIcon)
                .as(named("m_underlineSpr"), slot.underlineSpr)
                .as(named("m_lockNode"), slot.lockNode)
                .as(named("m_coordNode"), slot.coordNode)
                .as(named("m_tNode"), slot.tNode)
                .as(named("m_picNode"), slot.picNode)
                .as(named("m_bgNode"), slot.bgNode)
                .as(named("m_placeBtn"), slot.placeBtn))
            return true;
    }
    return bindMembers(this, target, name, node).MEMBERS(m_hintBGNode);
}

// The handlers receive no slot, so each slot's button has a method of its own.
ControlHandler AllianceTerritoryCell::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("OnPlaceBtnClick1", &AllianceTerritoryCell::OnPlaceBtnClick1)
        .does("OnPlaceBtnClick2", &AllianceTerritoryCell::OnPlaceBtnClick2);
}

// What a slot shows

void AllianceTerritoryCell::fill(Slot& slot)
{
    slot.tNode->setVisible(slot.info);
    if (!slot.info)
        return;
    const AllianceTerritoryInfo& info = *slot.info;
    slot.infoBgPlace->setVisible(true);
    slot.nameLabel->setVisible(true);
    slot.nameLabel->setString(nameOf(info));
    // A locked entry keeps the colour that the layout gave its name.
    if (info.isPlaced != 0)
        slot.nameLabel->setColor(textColor);
    Sprite* picture = CCLoadSprite::createSprite(pictureOf(info));
    slot.picNode->removeAllChildren();
    slot.picNode->addChild(picture);
    // Despite its name, isPlaced does not say that a building stands: nonzero with a pointId of 0
    // means that it may be placed but has not been yet. It is tested before pointId, so an entry
    // with isPlaced 0 is locked whatever its pointId holds, for instance the -1 that
    // addLockedPlaces writes.
    if (info.isPlaced == 0)
    {
        CCCommonUtils::setSpriteGray(picture, true);
        fillLocked(slot);
    }
    else if (info.pointId == 0)
        fillUnplaced(slot);
    else
        fillPlaced(slot);
}

// Like the other two fill methods, it hides what belongs to the other states as well as showing
// its own. A node added to a slot has to be dealt with in all three, or it keeps the visibility
// that the layout gave it.
void AllianceTerritoryCell::fillLocked(Slot& slot)
{
    const AllianceTerritoryInfo& info = *slot.info;
    hide({slot.placeBtn, slot.statUnplaceLabel, slot.statBgPlace, slot.coordIcon, slot.placeLabel,
          slot.statPlaceLabel, slot.defLabel, slot.coordLabel, slot.underlineSpr});
    // Fortresses, and turrets with canPlace set, get "115359"; everything else gets "115393". The
    // turret places from addLockedPlaces have canPlace set and so belong to the first group.
    const bool needsFortress = info.type != AllianceTerritoryInfo::fortress &&
                               (info.type != AllianceTerritoryInfo::turret || !info.canPlace);
    show(slot.lockTipLabel, localText(needsFortress ? "115393" : "115359"));
    // The moves are relative, so a slot can be filled only once: a second pass would lift the same
    // nodes by another 24. The single call in init keeps to this.
    slot.infoBgPlace->moveBy(0, shortTextRise);
    slot.lockTipLabel->moveBy(0, shortTextRise);

    // For a locked entry canPlace decides whether the lock can be seen, and with it whether a tap
    // is explained, because touched looks at the lock's visibility.
    slot.lockNode->setVisible(info.canPlace);
    const CCLabelQJ* tip = slot.lockTipLabel;
    // Measured after show has set the text, as the width depends on it. Fractions are dropped
    // twice: a width of 121.6 becomes 121, its half 60, and the lock stands 90 to the right of the
    // label's position.
    const int width = static_cast<int>(tip->getShownSize().width);
    slot.lockNode->setPositionX(tip->getPositionX() + static_cast<float>(width / 2) + 30);
    slot.lockNode->moveBy(0, shortTextRise);
    // Only direct children of bgNode that are sprites turn gray; other nodes, and sprites nested
    // deeper, keep their colours.
    for (Node* child : slot.bgNode->getChildren())
        if (auto* sprite = dynamic_cast<Sprite*>(child))
            CCCommonUtils::setSpriteGray(sprite, true);
}

void AllianceTerritoryCell::fillUnplaced(Slot& slot)
{
    const AllianceTerritoryInfo& info = *slot.info;
    hide({slot.lockNode, slot.lockTipLabel, slot.statBgPlace, slot.coordIcon, slot.statPlaceLabel,
          slot.defLabel, slot.coordLabel, slot.underlineSpr});
    // A flag's button depends on a further switch; the other kinds show theirs in any case.
    slot.placeBtn->setVisible(info.type != AllianceTerritoryInfo::flag ||
                              CCCommonUtils::isShowFlagForChinese());
    // For a rank that is too low the button is disabled but stays visible, so that touched can
    // still find it and give the reason.
    slot.placeBtn->setEnabled(canPlaceBuildings());
    show(slot.statUnplaceLabel, localText(purposeOf(info.type)));
    show(slot.placeLabel, localText("115302"));
    slot.infoBgPlace->moveBy(0, shortTextRise);
    slot.statUnplaceLabel->moveBy(0, shortTextRise);
}

// The only state that leaves coordLabel visible, which is what touched takes as the sign that
// there is a tile to travel to.
void AllianceTerritoryCell::fillPlaced(Slot& slot)
{
    const AllianceTerritoryInfo& info = *slot.info;
    hide({slot.lockNode, slot.lockTipLabel, slot.placeBtn, slot.placeLabel, slot.statUnplaceLabel});
    for (Node* node : partsOf(slot.statBgPlace, slot.coordIcon, slot.underlineSpr))
        node->setVisible(true);
    show(slot.defLabel, contentOf(info));
    // pointId is an index into the world map; the label shows the tile's x and y as whole numbers.
    const Point tile = WorldController::getPointByIndex(info.pointId);
    show(slot.coordLabel,
         "X:" + std::to_string(static_cast<int>(tile.x)) + " Y:" + std::to_string(static_cast<int>(tile.y)),
         {255, 255, 255});
    const char* state = stateTextOf(info);
    show(slot.statPlaceLabel, state ? localText(state) : "", {255, 0, 0});
}

// Placing

void AllianceTerritoryCell::OnPlaceBtnClick1(RefObject* /*sender*/, unsigned /*event*/)
{
    place(*m_slots[0].info);
}

void AllianceTerritoryCell::OnPlaceBtnClick2(RefObject* /*sender*/, unsigned /*event*/)
{
    place(*m_slots[1].info);
}

/** Only at home. A banner needs a flag first. */
void AllianceTerritoryCell::place(const AllianceTerritoryInfo& info)
{
    // On another server the tap ends here without a hint.
    if (!player().isInSelfServer())
        return;
    if (info.type == AllianceTerritoryInfo::flag)
        return openPanel(TerritoryBannerChoseView::create(m_tileIndex));
    WorldController* world = WorldController::getInstance();
    // goToPlaceBuilding receives only the type and the tile, so the uid and the resource are left
    // on the shared WorldController before it is called.
    world->placeTerritoryUid = info.uid;
    world->placeTerritoryResType = static_cast<WorldResourceType>(info.resType);
    goToPlaceBuilding(static_cast<WorldCityType>(info.type), static_cast<int>(m_tileIndex));
}

// Touches

bool AllianceTerritoryCell::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    return isTouchInside(m_hintBGNode, touch) && isTouchUnclipped(this, touch);
}

void AllianceTerritoryCell::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // The area is tested again because the finger may have left it since ccTouchBegan.
    if (!isTap(touch, 10) || !isTouchInside(m_hintBGNode, touch))
        return;
    for (const Slot& slot : m_slots)
        if (slot.info)
            touched(slot, touch);
}

// Each filled slot gets the same touch and tests its own nodes, so a touch outside all of them
// does nothing.
void AllianceTerritoryCell::touched(const Slot& slot, Touch* touch)
{
    const CCSafeObject<AllianceTerritoryInfo> info = slot.info;
    if (slot.coordLabel->isVisible() && isTouchInside(slot.coordNode, touch))
    {
        goToTileAndOpenIt(info->pointId);
        return PopupViewController::getInstance()->removeAllPopupView();
    }
    // Covers only the disabled button; with a sufficient rank the press is left to the button's
    // own handler.
    if (slot.placeBtn->isVisible() && !canPlaceBuildings() && isTouchInside(slot.placeBtn, touch))
        hintInMiddle("115286");
    if (slot.lockNode->isVisible() && isTouchInside(slot.lockNode, touch))
        explainLock(*info);
}

void AllianceTerritoryCell::explainLock(const AllianceTerritoryInfo& info)
{
    switch (info.type)
    {
    case AllianceTerritoryInfo::fortress:
        // For a place made by addLockedPlaces, count is its number in the row: the third fortress
        // passes 3.
        return openPopup(TerritoryUnlockTipsView::create(info.name, info.count));
    case AllianceTerritoryInfo::superMine:
        // addMinePlaces shows the lock on its places only while another mine stands, so that is
        // the case this hint answers.
        return hintInMiddle("115375");
    case AllianceTerritoryInfo::turret:
        return hintInMiddle("115410");
    default:
        // Warehouses and flags have no explanation, and a tap on their lock does nothing.
        return;
    }
}
