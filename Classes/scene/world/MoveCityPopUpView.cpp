/*
 * Lets the player choose the place for his city or for an item, and settles how the move is paid.
 * init() turns the item into a kind, which decides the size of the footprint, the picture, the
 * caption and the price. A press on the move button reaches doClick(), which checks the place,
 * then confirmMove(), which picks the payment. Payments by item go through useTool(), those in
 * gold through confirmBuy(), and both hand on a dictionary with the target. setAlMoveType() and
 * addMailUid() change the terms of a view that is already built, so they come after create().
 */
#include "scene/world/MoveCityPopUpView.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CC_ITOA.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/LordCommands.h"
#include "Net/command/WorldMoveCommands.h"
#include "controller/AllianceManager.h"
#include "controller/FunBuildController.h"
#include "controller/LocalController.h"
#include "controller/PopupViewController.h"
#include "controller/ShakeController.h"
#include "controller/ToolController.h"
#include "controller/WorldController.h"
#include "engine/base/BoxedValue.h"
#include "engine/control/Button.h"
#include "engine/draw/Sprite.h"
#include "model/GlobalData.h"
#include "model/ItemId.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/dialogs/YesNoDialog.h"
#include "view/shapes/OnStage.h"
#include "view/shapes/Sheets.h"

#include <algorithm>
#include <utility>

namespace
{
/** An item's kind is one more than its "type2". */
enum MoveKind
{
    // The numbers are tied to the arithmetic in kindOf(): a "type2" of 0 gives 1, wood, and a
    // "type2" of 5 gives 6, gold.
    ownCity = 0,
    woodField = 1,
    stoneField = 2,
    ironField = 3,
    foodField = 4,
    goldField = 6, // 5 has no object to place, and is paid like a move of the city
    firework = 7
};
constexpr int fireworkType = 12;

constexpr int winPointSkill = 610002;
// This level is still a newcomer's: a main city of level 5 counts, one of level 6 does not.
constexpr int lastNewcomerLevel = 5;

constexpr Size tileSize = WorldController::tileSize;
constexpr float padPictureScale = 1.4f;

// Null for an id that the tool list lacks. The pointer leads into the controller's own list, so
// use it at once and don't keep it.
const ToolInfo* findItem(int id)
{
    const auto& items = ToolController::getInstance()->m_toolInfos;
    const auto found = items.find(id);
    return found == items.end() ? nullptr : &found->second;
}

// An unknown item counts as none and a negative number as 0, so callers can compare with 1 without
// looking the item up first.
int countOf(int itemId)
{
    return findItem(itemId) ? std::max(0, toolOf(itemId).getCNT()) : 0;
}

// Without an item the type itself is the kind: city gives 0 and item gives 1. An id that is not in
// the tool list gives ownCity, and the whole view then acts as for a move of the city.
int kindOf(MoveCityType type, int itemId)
{
    if (itemId < 1)
        return static_cast<int>(type);
    const ToolInfo* item = findItem(itemId);
    if (!item)
        return ownCity;
    // An item of type 12 is a firework whatever its "type2". For the others a "type2" of 3 becomes
    // 4, a food field.
    return item->type == fireworkType ? firework : item->type2 + 1;
}

/** Null for a kind without one. */
Sprite* createItemPicture(int kind)
{
    constexpr const char* fields[] = {"0017.png", "0018.png", "0019.png", "0020.png"};
    // Kinds 1 to 4 follow each other in the order of the pictures: stone is 2, takes index 1 and
    // gets "0018.png".
    if (kind >= woodField && kind <= foodField)
        return CCLoadSprite::createSprite(fields[kind - woodField]);
    if (kind == goldField)
    {
        const std::string name = CCCommonUtils::getPropById("100101", "resource");
        return CCLoadSprite::createSprite(name.empty() ? "0021.png" : name + ".png");
    }
    return kind == firework ? CCLoadSprite::createSprite("item032.png", true, CCLoadSpriteType::goods)
                            : nullptr;
}

std::string winPointPrice()
{
    return rowOf(winPointSkill)->getText("skill_point");
}
} // namespace

MoveCityPopUpView* MoveCityPopUpView::create(MoveCityType type, int itemId)
{
    return createWith<MoveCityPopUpView, MoveCityPopUpView, MoveCityType, int>(&MoveCityPopUpView::init, type,
                                                                               itemId);
}

MoveCityPopUpView::MoveCityPopUpView() = default;

MoveCityPopUpView::~MoveCityPopUpView() = default;

bool MoveCityPopUpView::isNewcomer()
{
    return FunBuildController::getInstance()->getMainCityLv() <= lastNewcomerLevel;
}

bool MoveCityPopUpView::init(MoveCityType type, int itemId)
{
    if (!FootprintView::init())
        return false;
    m_itemId = itemId;
    // The kind has to be known before the lines below, since the size, the picture, the caption
    // and the price all depend on it.
    m_moveType = kindOf(type, itemId);
    releaseSheetsWith(this, {}, {CCLoadSpriteType::goods});
    observeOnStage(this, ToolController::purchaseEnd, &MoveCityPopUpView::purchaseEnded);

    // The city covers two tiles each way and an item one. Half of that size is taken off the touch
    // point, so that the footprint has the touch at its middle.
    const Size footprint = tileSize * static_cast<float>(getTileCount());
    addFootprint(footprint,
                 PopupViewController::getInstance()->getTouchPoint() -
                     Point(footprint.width, footprint.height) / 2,
                 m_moveType == ownCity);
    createCitySprite();
    createButton();
    // Fills the icon node and the label that createButton() has just made, so these two calls
    // can't change places.
    showCost();
    showMarks();
    return true;
}

void MoveCityPopUpView::addMailUid(const std::string& /*uid*/)
{
    m_mailUid = AllianceManager::getInstance()->inviteMailUid;
}

// Replaces the price from showCost() with one alliance item. A type below 1 leaves that price as
// it is.
void MoveCityPopUpView::setAlMoveType(int type)
{
    m_alMoveType = type;
    if (type >= 1)
        setCost(CCCommonUtils::getIcon(std::to_string(ItemId::allianceMove)), 40, "1");
    if (type == AllianceManager::moveToLeader)
        hint("115443");
    reDraw(); // not every tile that is free will do
}

void MoveCityPopUpView::onEnter()
{
    PopupBaseView::onEnter();
    // Of equal priorities the last to register is asked first, and that must be the buttons.
    for (Button* button : {m_confirmBtn, m_cancelBtn})
    {
        // Two different values, so at least one of the calls is a real change whatever the
        // priority was before. The last one stays.
        button->setTouchPriority(0);
        button->setTouchPriority(1);
    }
}

// What is placed

bool MoveCityPopUpView::placesItem() const
{
    // Kind 5 lies between the fields and gold and must stay out, so this can't be a single range.
    return (m_moveType >= woodField && m_moveType <= foodField) || m_moveType == goldField ||
           m_moveType == firework;
}

int MoveCityPopUpView::getFreeMoveItemId() const
{
    return ItemId::beginnersMove;
}

int MoveCityPopUpView::getMoveItemId() const
{
    return placesItem() ? m_itemId : ItemId::cityMove;
}

int MoveCityPopUpView::getItemNum() const
{
    // For the city both sorts of move item count: 2 ordinary ones and 1 for beginners make 3. An
    // item to be placed has no substitute, so its own number is all that counts.
    return countOf(getMoveItemId()) + (placesItem() ? 0 : countOf(getFreeMoveItemId()));
}

bool MoveCityPopUpView::checkCanUseWinPoint() const
{
    // The view must have been opened for the skill, and the points must cover its price. With too
    // few points, showCost() and confirmMove() go on to the items and then to gold.
    return m_itemId == winPointSkill && player().winPoint >= integerOf(winPointPrice());
}

// The footprint

void MoveCityPopUpView::createCitySprite()
{
    if (m_moveType == ownCity)
        return addCastle();
    Sprite* picture = createItemPicture(m_moveType);
    if (!picture)
        return;
    picture->setAnchorPoint({0, 0});
    if (isHD())
        picture->setScale(padPictureScale);
    // Measured after the scaling, so that the picture on a pad is centred by the size it is shown
    // in. One that is as wide or as high as the tile stays in the corner.
    const Size shown = picture->boundingBox().size;
    if (shown.width < tileSize.width && shown.height < tileSize.height)
        picture->setPosition((tileSize.width - shown.width) / 2, (tileSize.height - shown.height) / 2);
    m_showNode->addChild(picture);
}

void MoveCityPopUpView::addCastle()
{
    Node* castle = m_showNode;
    if (isHD())
    {
        castle = Node::create();
        castle->setScale(padPictureScale);
        // Makes up for the scaling, which starts from the corner: the point (128, 64) would go to
        // (179.2, 89.6), and the shift brings it back to (128, 64).
        castle->setPosition(-51.2f, -25.6f);
        m_showNode->addChild(castle);
    }
    const int level = FunBuildController::getInstance()->getMainCityLv();
    const ValueArray* pieces = WorldMapView::getNewCityArr(recordAt(m_tilePoint), level, -1);
    for (const ValueDict* piece : recordsOf(pieces))
    {
        Sprite* sprite = CCLoadSprite::createSprite(piece->getText("pic"));
        sprite->setAnchorPoint({0, 0});
        sprite->setScale(0.5f);
        sprite->setPosition(192 + piece->getInt("x"), 128 + piece->getInt("y"));
        castle->addChild(sprite);
    }
}

void MoveCityPopUpView::createButton()
{
    // All positions are taken from the middle of the lower edge, with the buttons 95 to each side
    // on a phone and 183 on a pad. Caption, icon and price are placed from `move`, so they follow
    // it.
    const Point ground(m_showNode->getContentSize().width / 2, 0);
    const Point offCentre(byScreen(95, 183), 0);
    const Point move = ground + offCentre;
    addButtons(ground - offCentre, move, ground, byScreen("btn_green3.png", "btn_gold.png"),
               &MoveCityPopUpView::onMoveCityClick);

    m_costIconNode = Node::create();
    m_costIconNode->setPosition(move + Point(-30, -15));
    m_showNode->addChild(m_costIconNode);
    const int fontSize = byScreen(22, 32);
    m_costLabel = CCLabelQJ::create("", fontSize);
    m_costLabel->setAnchorPoint({0, 0.5f});
    m_costLabel->setPosition(move + Point(0, -15));
    m_showNode->addChild(m_costLabel);
    m_moveLabel = CCLabelQJ::create(localText(placesItem() ? "111525" : "108719"), fontSize);
    m_moveLabel->setColor({255, 230, 116});
    m_moveLabel->setPosition(move + Point(0, 15));
    m_showNode->addChild(m_moveLabel);
}

// The cases have the order of those in confirmMove(), so that the price shown is the one that will
// be asked. Change both together.
void MoveCityPopUpView::showCost()
{
    const int iconSize = byScreen(40, 55);
    const std::string item = std::to_string(getMoveItemId());
    if (placesItem())
    {
        CCCommonUtils::createGoodsIcon(m_itemId, m_costIconNode, Size(iconSize, iconSize));
        m_costLabel->setString("1");
    }
    else if (checkCanUseWinPoint())
        setCost("icon_liansheng.png", iconSize, winPointPrice());
    else if (getItemNum() >= 1)
        setCost(CCCommonUtils::getIcon(item), iconSize, "1");
    else
        setCost("ui_gold.png", iconSize, CC_ITOA(CCCommonUtils::getGoldBuyItem(item)));
}

void MoveCityPopUpView::setCost(const std::string& icon, int iconSize, const std::string& amount)
{
    // The node may already hold an icon: setAlMoveType() comes here after showCost() has filled
    // it.
    m_costIconNode->removeAllChildren();
    m_costIconNode->addChild(CCCommonUtils::setSpriteMaxSize(CCLoadSprite::createSprite(icon), iconSize));
    m_costLabel->setString(amount);
}

// Dragging

bool MoveCityPopUpView::ccTouchBegan(Touch* touch, TouchEvent* event)
{
    return !m_touchLocked && FootprintView::ccTouchBegan(touch, event);
}

void MoveCityPopUpView::ccTouchMoved(Touch* touch, TouchEvent* event)
{
    if (m_touchLocked)
        return;
    // A move to the leader never drags the footprint. The exchange stands last in its condition,
    // so the flag is set by the first real drag, and the hint appears here only once in the life
    // of the view.
    if (m_alMoveType != AllianceManager::moveToLeader)
        FootprintView::ccTouchMoved(touch, event);
    else if (isMoving() && movedDistance(touch) > 1 && !std::exchange(m_hasRefusedDrag, true))
        hint("115443");
}

bool MoveCityPopUpView::isCanRelocationTile(const Point& tile) const
{
    // Has to come first, because the record below is looked up by a tile that must lie on the map.
    if (!WorldController::isInMap(tile))
        return false;
    const WorldCityInfo& record = recordAt(tile);
    return record.cityType == WorldCityType::empty && record.terrainType != "stop" &&
           (m_alMoveType != AllianceManager::moveToTerritory || record.inOwnTerritory);
}

bool MoveCityPopUpView::isTooNearThrone() const
{
    const auto isForbidden = [](int index) { return WorldController::isInFresherForbidenArea(index, false); };
    const int target = getTargetIndex();
    if (m_moveType != ownCity)
        return isForbidden(target);
    // The city fills four tiles, and one forbidden tile is enough to refuse it. On a map 1000
    // wide, a target of 5005 also checks 5004, 4004 and 4005.
    const int above = target - WorldController::getInstance()->mapWidth;
    return isForbidden(target) || isForbidden(target - 1) || isForbidden(above - 1) || isForbidden(above);
}

// Paying

void MoveCityPopUpView::onMoveCityClick(RefObject* /*sender*/, unsigned /*event*/)
{
    doClick();
}

void MoveCityPopUpView::doClick(RefObject*)
{
    if (!WorldController::getInstance()->isCityCanSettle(getTargetIndex(), getTileCount()))
        return;
    if (isNewcomer() && isTooNearThrone())
    {
        // Outside his own kingdom a newcomer is refused here for any kind of move. At home only a
        // move without the alliance is refused, so one to the leader or the territory goes on.
        if (!player().isInSelfServer())
            return CCCommonUtils::flyText(localText("104948"));
        if (m_alMoveType == 0)
            return CCCommonUtils::flyText(localText("108878"));
    }
    confirmMove();
}

void MoveCityPopUpView::confirmMove()
{
    VoidCallback* withItem = VoidCallback::create(this, &MoveCityPopUpView::useTool);
    if (placesItem())
    {
        if (getItemNum() > 0)
            YesNoDialog::show(localText("111524"), withItem);
        return;
    }
    if (checkCanUseWinPoint())
    {
        auto* command = new WinPointsUseCommand(std::to_string(m_itemId));
        command->putParam("point", getTargetIndex());
        command->sendAndRelease();
        return closeSelf();
    }
    // An alliance move asks no question, and useTool() itself checks that the item is there.
    if (m_alMoveType >= 1)
        return useTool();

    const int price = CCCommonUtils::getGoldBuyItem(std::to_string(getMoveItemId()));
    if (getItemNum() >= 1)
        YesNoDialog::show(localText("108761"), withItem);
    else if (hasGold(price))
        YesNoDialog::showButtonAndGold(localText("104919"),
                                       VoidCallback::create(this, &MoveCityPopUpView::confirmBuy),
                                       localText("104906"), price, "");
}

void MoveCityPopUpView::useTool()
{
    // Comes before the branches, so that dragging is possible again even where the method returns
    // without a move.
    m_touchLocked = false;
    ValueDict* move = ValueDict::create();
    move->set("point", std::to_string(getTargetIndex()));
    int item = getMoveItemId();
    if (!placesItem() && m_alMoveType >= 1)
    {
        item = ItemId::allianceMove;
        if (countOf(item) < 1)
            return closeSelf();
        move->set("alMoveType", std::to_string(m_alMoveType));
    }
    else if (!placesItem())
    {
        if (!m_mailUid.empty())
            move->set("mailUid", m_mailUid);
        // The beginner's item is spent first, and the ordinary one only when there is none of it.
        if (countOf(getFreeMoveItemId()) > 0)
            item = getFreeMoveItemId();
    }
    // Also guards the next line: countOf() gives 0 for an item that findItem() doesn't know, so
    // the pointer used there is never null.
    if (countOf(item) < 1)
        return;
    move->set("goodsId", findItem(item)->uuid);
    doWhenHasItem(move);
}

void MoveCityPopUpView::doWhenHasItem(ValueDict* move)
{
    if (m_moveType == ownCity)
    {
        WorldMapView::afterCityMove(move);
        ShakeController::getInstance()->m_monsters.clear();
    }
    else if (placesItem())
        WorldMapView::afterAddWorldItems(move);
    closeSelf();
}

void MoveCityPopUpView::confirmBuy()
{
    // From here the footprint can't be dragged, so the target stays the one the player agreed to
    // pay for.
    m_touchLocked = true;
    ValueDict* move = ValueDict::create();
    move->set("point", getTargetIndex());
    if (!m_mailUid.empty())
        move->set("mailUid", m_mailUid);
    doWhenUseMoney(move);
}

void MoveCityPopUpView::doWhenUseMoney(ValueDict* move)
{
    // The dictionary is unpacked again for the command. The uid is optional and is passed on only
    // if confirmBuy() has put it in.
    auto* command = new WorldCityMoveGoldCommand(move->getInt("point"));
    if (move->has("mailUid"))
        command->addMailUid(move->getText("mailUid"));
    command->sendAndRelease();
    ShakeController::getInstance()->m_monsters.clear();
    closeSelf();
}

// The target is not fixed here: useTool() reads it when the purchase calls back.
void MoveCityPopUpView::onUseTool()
{
    VoidCallback* bought = VoidCallback::create(this, &MoveCityPopUpView::useTool);
    ToolController::getInstance()->buyTool(getMoveItemId(), 1, bought, 0, true);
}

/** The notice tells of a lost answer when it comes without an item. */
void MoveCityPopUpView::purchaseEnded(RefObject* itemId)
{
    // With an item the lock is left alone, since useTool() opens it.
    if (!itemId)
        m_touchLocked = false;
}
