/*
 * Gives panels about a tile their common frame: the layout, closing by a touch outside, the way to
 * a bookmark and a grid of text buttons. A derived panel calls init first, either with the common
 * layout or without it, and in the second case loads its own by loadOwnLayout. Loading binds the
 * members that the other methods use. After that setButtonCount makes the buttons, and names,
 * states and callbacks are set by place, counted from 1.
 */
#include "scene/world/BaseTileInfo.h"

#include "Ext/CCCommonUtils.h"
#include "Ext/Everyday.h"
#include "Ext/GUI/CCBLoadFile.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "Ext/GUI/TouchInside.h"
#include "controller/LocalController.h"
#include "engine/control/Button.h"
#include "engine/director/Director.h"
#include "engine/draw/NineSprite.h"
#include "scene/world/AddFavorite.h"
#include "scene/world/WorldMapView.h"
#include "view/shapes/Sheets.h"

namespace
{
constexpr Size buttonSize = {244, 74};
constexpr Size wideButtonSize = {500, 74};
constexpr float columnOffset = 128;
constexpr float rowHeight = 84;
/** Less the panel's height. */
constexpr float firstRowY = 405;

Button* createTextButton()
{
    Button* button = Button::create(CCLoadSprite::createScale9Sprite("btn_green3.png"));
    // The highlighted state uses the same picture as the normal one, so only the disabled state
    // looks different.
    button->setBackgroundSpriteForState(CCLoadSprite::createScale9Sprite("btn_green3.png"),
                                        ControlState::highlighted);
    button->setBackgroundSpriteForState(CCLoadSprite::createScale9Sprite("Btn_grey.png"),
                                        ControlState::disabled);
    CCCommonUtils::setButtonTitleColor(button, {255, 255, 255});
    return button;
}
} // namespace

BaseTileInfo::BaseTileInfo(const WorldCityInfo& tile) : m_cityInfo(tile) {}

BaseTileInfo::BaseTileInfo(unsigned index) : m_cityInfo(index) {}

BaseTileInfo::~BaseTileInfo() = default;

bool BaseTileInfo::init(bool hasLayout)
{
    useSheets(this, {1007, 502});
    PopupBaseView::init();
    setIsHDPanel(true);
    // A panel with its own layout keeps this clear backdrop; the common layout darkens it below.
    setModelLayerOpacity(0);
    setModelLayerTouchCallback(
        [this](Touch* touch)
        {
            // The background is looked up at the time of the touch, so it may be bound after this
            // callback is set, as happens with either layout.
            if (!isTouchInside(m_tileBg, touch))
                closeThis();
        });
    if (hasLayout)
    {
        loadLayout(this, "TileInfo");
        setModelLayerOpacity(220);
    }
    return true;
}

void BaseTileInfo::loadOwnLayout(const char* name)
{
    const Node* root = CCBLoadFile(name, this, this);
    // Without a root there is no size to take over, so the window's size is used then as well.
    const bool fillsWindow = !root || isHD();
    setContentSize(fillsWindow ? Director::shared()->getWinSize() : root->getContentSize());
}

std::string BaseTileInfo::coordinatesText(const Point& tile)
{
    return localText("108502",
                     {std::to_string(static_cast<int>(tile.x)), std::to_string(static_cast<int>(tile.y))});
}

bool BaseTileInfo::onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node)
{
    return bindMembers(this, target, name, node).MEMBERS(m_subNode, m_tileBg, m_title, m_buttonNode);
}

void BaseTileInfo::closeThis()
{
    removeFromParent();
}

float BaseTileInfo::getBgHeight() const
{
    return m_tileBg ? m_tileBg->getContentSize().height : 0;
}

void BaseTileInfo::setBgHeight(float height)
{
    // Does nothing before a background is bound, and spares a resize when the height is already
    // right. The width is kept.
    if (m_tileBg && getBgHeight() != height)
        m_tileBg->setPreferredSize({m_tileBg->getContentSize().width, height});
}

// The bookmark

BaseTileInfo* BaseTileInfo::getFavoriteView()
{
    return AddFavorite::create(m_cityInfo->cityIndex, "Untitled", FavoriteType::plain);
}

void BaseTileInfo::keyPressedBtnFavorite(RefObject* /*sender*/, unsigned /*event*/)
{
    // The bookmark view is built while this panel is still open, because it takes the index from
    // m_cityInfo. Without a map none is built, but the panel closes all the same.
    if (WorldMapView* map = WorldMapView::instance())
        map->addPopupView(getFavoriteView());
    closeThis();
}

// The buttons

void BaseTileInfo::setButtonCount(unsigned count, bool wideLast)
{
    // Starts afresh: the old buttons leave the node and the list together, so that no place refers
    // to a button of the earlier set. Names, states and callbacks have to be set again afterwards.
    m_buttonNode->removeAllChildren();
    forgetButtons();
    const bool isOdd = count % 2 == 1;
    unsigned lastRow = 0;
    for (unsigned place = 1; place <= count; ++place)
    {
        const bool standsAlone = isOdd && place == count;
        Button* button = createTextButton();
        button->setTag(static_cast<int>(place));
        button->setPreferredSize(standsAlone && wideLast ? wideButtonSize : buttonSize);
        // Measured from the present height, 105 for a panel 300 high. The panel grows only after
        // the loop, so all the buttons share one base line.
        Point position(0, firstRowY - getBgHeight());
        if (!standsAlone)
        {
            // Cells count from 0, two to a row, even ones on the left. An odd count leaves row 0
            // to the last button: of three, places 1 and 2 get cells 2 and 3, both in row 1, and
            // place 3 stands alone above. Of two, places 1 and 2 get cells 0 and 1 in row 0.
            const unsigned cell = isOdd ? place + 1 : place - 1;
            lastRow = cell / 2;
            position += Point(cell % 2 == 1 ? columnOffset : -columnOffset, -rowHeight * lastRow);
        }
        button->setPosition(position);
        m_buttonNode->addChild(button);
        addButton(button);
    }
    // The last cell's row tells how many rows lie below the first: one or two buttons add nothing,
    // three or four add 84.
    setBgHeight(getBgHeight() + rowHeight * lastRow);
}

void BaseTileInfo::setButtonName(unsigned place, const std::string& text)
{
    if (Button* button = getButton(place))
        CCCommonUtils::setButtonTitle(button, text);
}

void BaseTileInfo::setButtonState(unsigned place, TileButtonState state)
{
    // Places count from 1 and the list from 0; a place that does not exist is passed over.
    if (hasPlace(place))
        m_buttonStates[place - 1] = state;
}

void BaseTileInfo::setButtonState(const Button* button, TileButtonState state)
{
    setButtonState(placeOf(button), state);
}

void BaseTileInfo::setButtonCallback(unsigned place, ControlHandler handler)
{
    if (Button* button = getButton(place))
        button->addTargetWithActionForControlEvents(this, handler, ControlEvent::touchUpInside);
}
