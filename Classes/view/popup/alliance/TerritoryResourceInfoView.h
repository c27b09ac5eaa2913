/*
 * Declares the popup for a super mine, which takes its labels and button from a layout, listens to
 * touches itself and counts on by frame. The tile is given at construction, and both the filling
 * methods and the removal steps read it from there.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "scene/world/HeldTile.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;

/** How a super mine stands: what is built of it, or what is left in it. Officers can remove it here. */
class TerritoryResourceInfoView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    /* Gives an autoreleased view, or null if init fails. */
    static TerritoryResourceInfoView* create(WorldCityInfo& tile);
    void onExit() override;
    void update(float seconds) override;

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    /* Private, so that a view is made through create, which also runs init. */
    explicit TerritoryResourceInfoView(const WorldCityInfo& tile) : m_cityInfo(tile) {}
    bool init() override;
    std::string getMineName() const;
    double getLeft() const;
    void refreshView();
    void showGathering();
    void showBuilding();
    void onWithdrawBtnClick(RefObject* sender, unsigned event);
    void secondConfirm();
    void withDraw();

    /* Set before init and read again by each method, so the figures follow whatever the held tile
       says at that moment. */
    HeldTile m_cityInfo;

    Bound<Node> m_buildBG;
    Bound<Node> m_icon;
    Bound<CCLabelQJ> m_nameAndLevelText;
    Bound<CCLabelQJ> m_capLabel;
    Bound<CCLabelQJ> m_capText;
    Bound<CCLabelQJ> m_speedText;
    Bound<CCLabelQJ> m_alreadyGetText;
    Bound<CCLabelQJ> m_defLabel;
    Bound<CCLabelQJ> m_timeLabel;
    Bound<CCLabelQJ> m_smalIntoTxt;
    Bound<CCLabelQJ> m_withdrawLabel;
    Bound<Button> m_withdrawBtn;
};
