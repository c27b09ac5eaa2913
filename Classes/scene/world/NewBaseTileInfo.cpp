/*
 * Shows a ring of buttons round a tile of the map, with a plate for its coordinates, its holder
 * and a bookmark star. init() loads the layout and fills the plate; setButtonCount() then empties
 * all places and starts the opening, and setButton() or its parts fill the places, counted from 1.
 * For the leader of an alliance one place may be kept for the rally point, which also changes the
 * timelines used. closeThis() starts the closing timeline, and its end removes the view from the
 * map.
 */
#include "scene/world/NewBaseTileInfo.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/CCLoadSprite.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "Net/command/AllianceWarCommands.h"
#include "controller/LocalController.h"
#include "controller/WorldController.h"
#include "engine/control/Button.h"
#include "engine/draw/NineSprite.h"
#include "engine/draw/Sprite.h"
#include "engine/text/SystemLabel.h"
#include "model/NameAndPortrait.h"
#include "model/PlayerInfo.h"
#include "scene/cropscene/ShownCity.h"
#include "scene/world/AddFavorite.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/hud/UIComponentOpening.h"
#include "view/shapes/OnStage.h"

#include <algorithm>

namespace
{
// What a place's button node holds
constexpr int pictureTag = 10;
// Separate tags let setButtonState() change the picture and the overlay while the button and its
// handlers stay.
constexpr int buttonTag = 20;
constexpr int overlayTag = 30;

constexpr Size buttonSize = {96, 96};
constexpr int buttonPriority = 3;
constexpr float loweredBy = 150;
/** Beside the plate's lines, for the star and its mark. */
constexpr float plateMargins = 100;

/** These show an amount or a defence above their coordinates. */
bool hasTitle(WorldCityType type)
{
    using enum WorldCityType;
    return type == resource || type == fortress || type == superMine || type == tower || type == warehouse ||
           type == banner;
}
} // namespace

NewBaseTileInfo::NewBaseTileInfo(const WorldCityInfo& tile) : m_cityInfo(tile) {}

NewBaseTileInfo::~NewBaseTileInfo() = default;

bool NewBaseTileInfo::init(bool /*ignored*/, bool lowered)
{
    PopupBaseView::init();
    setIsHDPanel(true);
    setModelLayerOpacity(0);
    m_isLowered = lowered;
    m_ccbNode = CCBLoadFile("WorldTilePopUp", this, this);
    setContentSize(m_ccbNode->getContentSize());
    touchesOnStage(this, 1, Swallow::yes);
    // Needs the labels and nodes bound by the layout above.
    fillPlate();
    return true;
}

// Bindings

bool NewBaseTileInfo::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node)
        .asFamily("m_node", m_places, &Place::node)
        .asFamily("m_btnNode", m_places, &Place::buttonNode)
        .asFamily("m_nameText", m_places, &Place::nameText)
        .MEMBERS(m_nameNode, m_iconNode, m_bgCircleNode, m_title, m_tilePoint, m_infoBG, m_nameAndAlliance,
                 m_faveIcon, m_addNode, m_addBtn, m_topBack, m_tileOwner);
}

ControlHandler NewBaseTileInfo::onResolveCCBCCControlSelector(RefObject* target, const char* name)
{
    return bindHandlers<ControlHandler>(this, target, name)
        .does("keyPressedBtnFavorite", &NewBaseTileInfo::keyPressedBtnFavorite);
}

// The plate

void NewBaseTileInfo::fillPlate()
{
    const WorldCityInfo& tile = *m_cityInfo;
    const Point point = WorldController::getPointByIndex(tile.cityIndex);
    std::string place =
        CCCommonUtils::format("X:%d, Y:%d", static_cast<int>(point.x), static_cast<int>(point.y));
    // The kingdom is named only when it isn't the player's own: "K:7, X:12, Y:34" instead of
    // "X:12, Y:34".
    if (!WorldController::isInSelfServer(tile.serverId))
        place = "K:" + std::to_string(tile.serverId) + ", " + place;
    m_tilePoint->setString(place);
    const bool isHeld = tile.holdZoneInfo.isHolded();
    if (isHeld)
        m_tileOwner->setString(localText("105866", {tile.holdZoneInfo.holdAllianceName}));

    // Both texts have to be set before this, since the width is measured from them.
    const float extra = getMissingPlateWidth();
    m_infoBG->growBy(extra, 0);
    // The plate grows to both sides, so its left edge moves by half the growth. The scale turns
    // that into shown units: 200 more at a scale of 0.5 move the star by 50.
    m_faveIcon->moveBy(-extra / 2 * m_infoBG->getScaleX(), 0);

    if (!hasTitle(tile.cityType))
    {
        m_title->setVisible(false);
        m_tilePoint->setFontSize(20);
        if (!isHeld)
            m_tilePoint->moveBy(0, 10);
    }
    // Half the shown width leads from the middle of the text to its end, and 25 more is the gap.
    // At position 0 with a width of 160 this gives 105: a node at 90 is pushed there, one at 120
    // stays.
    const int besideText =
        static_cast<int>(m_tilePoint->getPositionX() + m_tilePoint->getShownSize().width / 2 + 25);
    if (static_cast<int>(m_addNode->getPositionX()) < besideText)
        m_addNode->setPositionX(besideText);

    if (!isFavorite())
        return;
    m_faveIcon->setDisplayFrame(CCLoadSprite::loadResource("world_favo_2.png"));
    m_faveIcon->setScale(1);
    m_addNode->setVisible(false);
    if (!isHeld)
        m_tilePoint->moveBy(15, 0);
}

// Gives the growth in the plate's own units, before its scale. A text of 300 needs 400 with the
// margins; a plate of 600 at a scale of 0.5 shows 300, so 100 are missing and 200 are returned. A
// plate that is wide enough gives 0 and never shrinks.
float NewBaseTileInfo::getMissingPlateWidth() const
{
    const int text =
        static_cast<int>(std::max(m_tilePoint->getShownSize().width, m_tileOwner->getShownSize().width));
    const float scale = m_infoBG->getScaleX();
    return std::max(0.f, (text + plateMargins - m_infoBG->getContentSize().width * scale) / scale);
}

void NewBaseTileInfo::addNameNode()
{
    const WorldCityInfo& tile = *m_cityInfo;
    if (tile.ownerName.empty())
        return;
    // Lets the method be called again without stacking a second name on the first.
    m_nameNode->removeAllChildren();
    m_nameNode->addChild(CCLoadSprite::createSprite("name_bg.png"));
    CCLabelQJ* label = CCLabelQJ::create(nameWithAlliance(tile.allianceShortName, tile.ownerName));
    m_nameNode->addChild(label);

    const int home = player().crossFightSrcServerId;
    // Red marks an owner from another kingdom than the player's. It needs both origins to be
    // known: a negative home or a source of 0 leaves the usual colour.
    if (home >= 0 && tile.srcServer > 0 && tile.srcServer != home)
        label->setColor({255, 0, 0});
}

// The buttons

void NewBaseTileInfo::setButtonCount(unsigned count, bool /*ignored*/)
{
    // Stored first, since getMarkPlace() below and closeThis() later choose by it.
    m_buttonCount = count;
    LOG_INFO("set btn count  end ***********set btn count  end*******");
    forgetButtons();
    for (const Place& place : m_places)
    {
        for (const int tag : {pictureTag, buttonTag, overlayTag})
            place.buttonNode->removeChildByTag(tag);
        Button* button = Button::create();
        button->setTag(buttonTag);
        button->setPressSound("");
        button->setTouchPriority(buttonPriority);
        place.node->setVisible(false);
        place.buttonNode->addChild(button);
        addButton(button);
    }

    if (m_isLowered)
        moveBy(0, -loweredBy);
    const unsigned markPlace = getMarkPlace();
    if (markPlace != 0 && isRallyPoint())
        setButton(markPlace, "115415", TileButtonMarkLine, &NewBaseTileInfo::onMarkLineClick);

    // A later call renews the buttons of a ring that is already open, without playing the opening
    // again.
    if (m_openCount > 0)
        return;
    LOG_INFO("onenter end ******************");
    m_markMode = markPlace != 0;
    ++m_openCount;
    playOrSkip(m_markMode ? "FadeIn5" : "FadeIn", &NewBaseTileInfo::animationInFunc);
}

void NewBaseTileInfo::setButton(unsigned place, const char* textId, TileButtonState state,
                                ControlHandler handler)
{
    // The state comes before the handler: setButtonState() may take an old handler off the button,
    // and the new one is then added.
    setButtonName(place, localText(textId));
    setButtonState(place, state);
    if (handler)
        setButtonCallback(place, handler);
}

void NewBaseTileInfo::setButtonName(unsigned place, const std::string& text)
{
    if (!hasPlace(place))
        return;
    m_places[place - 1].nameText->setString(text);
}

void NewBaseTileInfo::setButtonState(unsigned place, TileButtonState state)
{
    if (!hasPlace(place))
        return;
    const Bound<Node>& holder = m_places[place - 1].buttonNode;
    Button* button = getButton(place);
    // Some rings need the place that their count has left to the rally point: the later button has it alone.
    holder->removeChildByTag(pictureTag);
    holder->removeChildByTag(overlayTag);
    // Compares with the state kept so far, so it has to run before the new one is stored.
    // Otherwise a press would still send the rally point along with the new action.
    if (getButtonState(place) == TileButtonMarkLine && state != TileButtonMarkLine)
        button->removeTargetWithActionForControlEvents(this, &NewBaseTileInfo::onMarkLineClick,
                                                       ControlEvent::touchUpInside);

    m_buttonStates[place - 1] = state;
    m_places[place - 1].node->setVisible(true);
    button->setPreferredSize(buttonSize);
    holder->addChild(CCLoadSprite::createSprite(getButtonPic(state)), 0, pictureTag);
    // The overlay shows that the tile is the rally point already, where a press takes the mark
    // away.
    if (state == TileButtonMarkLine && isRallyPoint())
        holder->addChild(CCLoadSprite::createSprite("red_no.png"), 0, overlayTag);
}

void NewBaseTileInfo::setButtonState(const Button* button, TileButtonState state)
{
    setButtonState(placeOf(button), state);
}

// Adds a handler and removes none, so a place that gets a new purpose has to lose its old handler
// separately.
void NewBaseTileInfo::setButtonCallback(unsigned place, ControlHandler handler)
{
    if (Button* button = getButton(place))
        button->addTargetWithActionForControlEvents(this, handler, ControlEvent::touchUpInside);
}

// Only greys the picture; the button still takes presses. Call it after setButtonState(), which
// puts in a new picture, and before which there may be none to grey.
void NewBaseTileInfo::setButtonEnable(int place, bool enable)
{
    if (!hasPlace(place))
        return;
    if (auto* picture = dynamic_cast<Sprite*>(m_places[place - 1].buttonNode->getChildByTag(pictureTag)))
        CCCommonUtils::setSpriteGray(picture, !enable);
}

std::string NewBaseTileInfo::getButtonPic(TileButtonState state) const
{
    switch (state)
    {
    case TileButtonOccupy:
        return m_cityInfo->cityType == WorldCityType::resource ? "tile_pop_icon34.png"
                                                               : "tile_pop_icon18.png";
    case TileButtonAppoint:
        return "icon_appoint.png";
    case TileButtonLeaderOrder:
        return "al_order_icon.png";
    case TileButtonStationedTroops:
        return "tile_pop_icon5.png";
    case TileButtonClearFog:
        return m_cityInfo->denseFog.isSelfClearing() ? "tile_pop_icon6.png" : "fangdumianju.png";
    default:
        // For the other states the number of the state is the number of the picture: 5 would give
        // "tile_pop_icon5.png".
        return CCCommonUtils::format("tile_pop_icon%d.png", state);
    }
}

// Only the first place has a back that fits itself to its caption. A text of 150 on a back of 120
// widens it to 180; calling again with the same text changes nothing, as 150 is then less than
// 180.
void NewBaseTileInfo::adjustBackSize(unsigned place)
{
    if (place != 1)
        return;
    const Bound<CCLabelQJ>& caption = m_places[0].nameText;
    const Size text =
        SystemLabel::measure(caption->getString(), caption->getFontName(), caption->getFontSize());
    LOG_INFO("width = %f,height = %f", text.width, text.height);
    const Size back = m_topBack->getContentSize();
    if (text.width > back.width)
        m_topBack->setContentSize({text.width + 30, back.height + 6});
}

// The alliance's rally point

unsigned NewBaseTileInfo::getMarkPlace() const
{
    const bool isLeader = player().isInAlliance() && player().allianceInfo.leaderUid == player().uid;
    if (m_isLowered || !isLeader || m_cityInfo->ownerName == player().name ||
        !WorldController::isInSelfServer(m_cityInfo->serverId))
        return 0;
    // Indexed by the number of buttons: with 3 of them the mark goes to place 4, and with 6 or
    // more there is none.
    constexpr unsigned placeByCount[] = {1, 3, 1, 4, 1, 1};
    return m_buttonCount < std::size(placeByCount) ? placeByCount[m_buttonCount] : 0;
}

bool NewBaseTileInfo::isRallyPoint() const
{
    const int rallyPoint = AllianceInfo::own().rallyPoint;
    // An object may cover several tiles, so the mark counts whether it was set on its main tile or
    // on this one.
    return rallyPoint == m_cityInfo->parentCityIndex || rallyPoint == m_cityInfo->cityIndex;
}

void NewBaseTileInfo::onMarkLineClick(RefObject* /*sender*/, unsigned /*event*/)
{
    // Prefers the main tile, so that every tile of an object leads to the same mark. A point of 0
    // in the command takes the mark away.
    const int point = m_cityInfo->parentCityIndex > 0 ? m_cityInfo->parentCityIndex : m_cityInfo->cityIndex;
    (new AllianceMarkLineCommand(isRallyPoint() ? 0 : point))->sendAndRelease();
    closeThis();
}

// The bookmark

bool NewBaseTileInfo::isFavorite() const
{
    return WorldController::getInstance()->isInFavorite(*m_cityInfo, m_cityInfo->serverId);
}

bool NewBaseTileInfo::isOnStar(Touch* touch) const
{
    return isTouchInside(m_faveIcon, touch) || isTouchInside(m_addBtn, touch);
}

bool NewBaseTileInfo::ccTouchBegan(Touch* touch, TouchEvent* /*event*/)
{
    // Claims only touches on the star or the add button; all others are left to the ring's buttons
    // and the map.
    return isOnStar(touch);
}

void NewBaseTileInfo::ccTouchEnded(Touch* touch, TouchEvent* /*event*/)
{
    // The finger may have slid off since the touch began, and then nothing happens.
    if (!isOnStar(touch))
        return;
    if (isFavorite())
        hint("108873");
    else
        keyPressedBtnFavorite(nullptr, 0);
}

BaseTileInfo* NewBaseTileInfo::getFavoriteView()
{
    return AddFavorite::create(getTileIndex(), "Untitled", FavoriteType::plain);
}

// ccTouchEnded() calls this too, with a null sender, so the sender must not be used.
void NewBaseTileInfo::keyPressedBtnFavorite(RefObject* /*sender*/, unsigned /*event*/)
{
    if (WorldMapView* map = WorldMapView::instance())
    {
        playConfirm();
        map->addPopupView(getFavoriteView());
    }
    closeThis();
}

// Opening and closing

void NewBaseTileInfo::addToParent()
{
    if (WorldMapView* map = shownMap())
        map->addPopupView3(this);
}

void NewBaseTileInfo::resetPos(const Point& position)
{
    // Moves the layout inside the view, so the lowering done by setButtonCount() on the view
    // itself is kept.
    m_ccbNode->setPosition(position);
}

/** Only the end of a timeline makes the ring ready or takes it away, so a missing one ends at once. */
void NewBaseTileInfo::playOrSkip(const char* name, Handler<> atEnd)
{
    const AnimationManager* timelines = getAnimationManager();
    if (timelines && timelines->hasSequence(name))
        playTimeline(name, atEnd);
    else
        atEnd(this);
}

void NewBaseTileInfo::animationInFunc()
{
    tellGuide("WL_wood");
    m_isReady = true;
}

void NewBaseTileInfo::closeThis()
{
    // Several handlers may ask for the closing; only the first starts the timeline.
    if (m_isClosing)
        return;
    m_isClosing = true;
    // Indexed by the number of buttons, like the places in getMarkPlace(): a leader's ring with 3
    // buttons closes with "FadeOut4". Any other ring uses "FadeOut".
    constexpr const char* forLeaderByCount[] = {"FadeOut",  "FadeOut2", "FadeOut",
                                                "FadeOut4", "FadeOut5", "FadeOut5"};
    const bool isForLeader = m_markMode && m_buttonCount < std::size(forLeaderByCount);
    playOrSkip(isForLeader ? forLeaderByCount[m_buttonCount] : "FadeOut", &NewBaseTileInfo::animationFunc);
}

void NewBaseTileInfo::animationFunc()
{
    closeImmediately();
}

void NewBaseTileInfo::closeImmediately()
{
    if (WorldMapView* map = shownMap())
        map->removeTouchEffect();
    // Comes last, as the view may be gone once its parent lets go of it.
    removeFromParent();
}
