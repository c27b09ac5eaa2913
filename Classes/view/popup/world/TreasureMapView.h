/*
 * Declares a paged view that is its own layout owner, touch handler and edit box delegate. Its
 * state is the list m_maps, the page m_index into it, and three flags that steer refreshing,
 * asking and typing.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/control/EditBox.h"
#include "model/TreasureInfo.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/WaitSign.h"

#include <array>
#include <vector>

class Sprite;

/** The player's treasure maps of one colour, a page each: where to dig, and the way there. */
class TreasureMapView : public PopupBaseView, public LayoutOwner, public TouchDelegate, public EditBoxDelegate
{
public:
    static TreasureMapView* create(int colour, int itemId);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onExit() override;

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;
    void editBoxEditingDidBegin(EditBox* box) override;
    void editBoxTextChanged(EditBox* box, const std::string& text) override;
    void editBoxReturn(EditBox* box) override;

private:
    bool init(int colour, int itemId);
    void createPageBox();
    // The parameter only fits it to the notice; init calls it without one.
    void refreshData(RefObject* = nullptr);
    void waitForMaps();
    void enableControls(bool enabled);
    // An int, so that page arithmetic and clamping do not mix signed and unsigned values.
    int count() const { return static_cast<int>(m_maps.size()); }

    void showPage(int index);
    void addTreasureNode();
    void showPointButton(const TreasureInfo& map, const Point& site);
    void showStars();
    void drawSketch(const Point& site);
    /** Whether an own march is on its way to that tile. */
    static bool isMarch(int targetIndex);

    void onNextBtnClick(RefObject* sender, unsigned event);
    void onPreBtnClick(RefObject* sender, unsigned event);
    void onPointBtnClick(RefObject* sender, unsigned event);
    void onDestroyBtnClick(RefObject* sender, unsigned event);
    void onCloseBtnClick(RefObject* sender, unsigned event);
    static void onClickTip();

    Bound<Button> m_preBtn;
    Bound<Button> m_nextBtn;
    Bound<Node> m_nodeTouch; // the panel
    Bound<Button> m_btnDestroy;
    Bound<Button> m_btnPoint;
    Bound<Sprite> m_marchIcon;
    Bound<Node> m_lblTitle;
    Bound<Node> m_editBoxNode;
    std::array<Bound<Node>, 5> m_nodePos; // four parts of the sketch, and all of it
    std::array<Bound<Sprite>, 5> m_starSpr;
    std::array<Bound<Sprite>, 3> m_mineSpr;
    std::array<Bound<Sprite>, 3> m_boxSpr;
    Bound<Sprite> m_sprPos;
    Bound<Node> m_nodeItem; // holds the stars
    Bound<Node> m_nodeTip;
    // Made in code and not bound from the layout, so it is null until createPageBox has run.
    CCSafeObject<EditBox> m_pageBox;
    WaitSign m_wait;

    int m_colour = 0;
    int m_itemId = 0;
    // Emptied and filled anew by each refresh, so references into it do not outlast one.
    std::vector<TreasureInfo> m_maps;
    // Counts from 0, while the page box shows it from 1.
    int m_index = 0;
    // Set when typing begins and cleared by the next touch, not by editBoxReturn.
    bool m_isEditing = false;
    // Once true it stays so: waitForMaps sends no second request.
    bool m_hasAsked = false;
    // Tells a list that has run out, which closes the view, from one that has not come yet.
    bool m_hasShownMap = false;
};
