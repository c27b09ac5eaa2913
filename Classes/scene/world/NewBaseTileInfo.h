#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "scene/world/HeldTile.h"
#include "scene/world/TileButtons.h"
#include "view/popup/PopupBaseView.h"

class BaseTileInfo;
class CCLabelQJ;
class NineSprite;
class Sprite;

/**
 * The ring of buttons round a tapped tile, below a plate with its coordinates and the bookmark's star. It
 * lies on the map, not on the popup stack. A ring's own `init` goes like this:
 *
 *     NewBaseTileInfo::init(false, false);
 *     setButtonCount(2);
 *     setButton(3, "108731", TileButtonAttack, &MyTile::onClickAttack);
 *     addToParent();
 *
 * Place 1 is at the bottom, 2 and 4 go up its left side, 3, 5 and 6 its right one.
 */
class NewBaseTileInfo : public PopupBaseView, public LayoutOwner, public TouchDelegate, public TileButtons
{
public:
    static constexpr unsigned placeCount = 6;

    /** `Ring(tile)` after its `init()`, or null. */
    template <class Ring>
    static Ring* createRing(WorldCityInfo& tile)
    {
        auto* ring = new Ring(tile);
        ring->autorelease();
        return ring->init() ? ring : nullptr;
    }
    ~NewBaseTileInfo() override;

    /** Fades out first. */
    virtual void closeThis();
    void closeImmediately();
    /** The lower left corner of its layout, whose middle belongs on the tile. */
    void resetPos(const Point& position);
    unsigned getTileIndex() const { return m_cityInfo->cityIndex; }

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

protected:
    explicit NewBaseTileInfo(const WorldCityInfo& tile);
    using PopupBaseView::init;
    /** A lowered ring is a march's: it stands lower on the screen and has no button for the rally point. */
    bool init(bool ignored, bool lowered);
    /** Hands it to the map. */
    void addToParent();
    /** The owner's name below the tile. */
    void addNameNode();
    /** The panel that the star opens. */
    virtual BaseTileInfo* getFavoriteView();

    /**
     * Makes all six buttons anew, hidden, and opens the ring the first time. The count only tells which place
     * stays free for the alliance's rally point.
     */
    void setButtonCount(unsigned count, bool ignored = true);
    void setButtonName(unsigned place, const std::string& text);
    /** Shows the place, with that state's picture. */
    void setButtonState(unsigned place, TileButtonState state);
    void setButtonState(const Button* button, TileButtonState state);
    void setButtonCallback(unsigned place, ControlHandler handler);
    /** The three above at once, with the id of a text. */
    void setButton(unsigned place, const char* textId, TileButtonState state, ControlHandler handler = {});
    /** Only greys its picture: the button can still be pressed. */
    void setButtonEnable(int place, bool enable);
    /** Widens the ground of the first place's caption to fit it. */
    void adjustBackSize(unsigned place);
    /** By how much the plate is too narrow for its lines, in its own units; 0 when they fit. */
    float getMissingPlateWidth() const;

    void keyPressedBtnFavorite(RefObject* sender, unsigned event);
    void onMarkLineClick(RefObject* sender, unsigned event);

    HeldTile m_cityInfo;
    bool m_isReady = false; // it has opened

    // The plate
    Bound<NineSprite> m_infoBG;
    Bound<Node> m_iconNode;
    Bound<CCLabelQJ> m_title;
    Bound<CCLabelQJ> m_nameAndAlliance;
    Bound<CCLabelQJ> m_tilePoint;
    Bound<CCLabelQJ> m_tileOwner;
    Bound<Sprite> m_faveIcon;
    Bound<Node> m_addNode;
    Bound<Button> m_addBtn;

    Bound<Node> m_nameNode;
    Bound<Node> m_bgCircleNode;
    Bound<NineSprite> m_topBack;

private:
    struct Place
    {
        Bound<Node> node;
        Bound<Node> buttonNode;
        Bound<CCLabelQJ> nameText;
    };

    void fillPlate();
    std::string getButtonPic(TileButtonState state) const;
    /** The place that is free for the rally point's button; 0 when the player gets none. */
    unsigned getMarkPlace() const;
    bool isRallyPoint() const;
    bool isFavorite() const;
    bool isOnStar(Touch* touch) const;
    void playOrSkip(const char* name, Handler<> atEnd);
    void animationInFunc();
    void animationFunc();

    Place m_places[placeCount];
    Bound<Node> m_ccbNode;
    bool m_isClosing = false;
    unsigned m_buttonCount = 0;
    int m_openCount = 0;
    bool m_isLowered = false;
    bool m_markMode = false; // it opened for the alliance's leader
};
