#pragma once

#include "Ext/Bindings.h"
#include "scene/world/HeldTile.h"
#include "scene/world/TileButtons.h"
#include "view/popup/PopupBaseView.h"

class CCLabelQJ;
class NineSprite;

/**
 * A panel about a tile, fixed on the screen. Its opener hands it to `WorldMapView::addPopupView`; a touch
 * outside `m_tileBg` closes it.
 */
class BaseTileInfo : public PopupBaseView, public LayoutOwner, public TileButtons
{
public:
    ~BaseTileInfo() override;
    virtual void closeThis();

    float getBgHeight() const;
    void setBgHeight(float height);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

protected:
    explicit BaseTileInfo(const WorldCityInfo& tile);
    /** For the tile at that index, which need not be loaded. */
    explicit BaseTileInfo(unsigned index);
    using PopupBaseView::init;
    /** Without the common layout the panel loads one of its own, which has `m_tileBg` too. */
    bool init(bool hasLayout);
    /** One that is the panel's own: on a pad the panel fills the window. */
    void loadOwnLayout(const char* name);
    static std::string coordinatesText(const Point& tile);

    virtual BaseTileInfo* getFavoriteView();
    void keyPressedBtnFavorite(RefObject* sender, unsigned event);

    /** Buttons with a text, in two columns; an odd one stands above them. The panel grows for them. */
    void setButtonCount(unsigned count, bool wideLast);
    unsigned getButtonCount() const { return static_cast<unsigned>(m_buttons.size()); }
    void setButtonName(unsigned place, const std::string& text);
    void setButtonState(unsigned place, TileButtonState state);
    void setButtonState(const Button* button, TileButtonState state);
    void setButtonCallback(unsigned place, ControlHandler handler);

    HeldTile m_cityInfo;
    Bound<Node> m_subNode;
    Bound<NineSprite> m_tileBg;
    Bound<CCLabelQJ> m_title;
    Bound<Node> m_buttonNode;
};
