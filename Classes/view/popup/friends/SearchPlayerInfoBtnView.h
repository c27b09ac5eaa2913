/*
 * Declares the popup with the actions for one found player. It listens both to its two buttons
 * and, as a touch delegate, to touches beside its background.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;
class NineSprite;
class PlayerSearchInfo;

/** What can be done with a player that the search has found. */
class SearchPlayerInfoBtnView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static SearchPlayerInfoBtnView* create(PlayerSearchInfo* player);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(PlayerSearchInfo* player);
    void close();
    void onClickViewBtn(RefObject* sender, unsigned event);
    void onClickMailBtn(RefObject* sender, unsigned event);

    /* Counted reference: the search may drop its results while this popup is open. */
    CCSafeObject<PlayerSearchInfo> m_player;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<NineSprite> m_bg;
    Bound<Button> m_viewBtn;
    Bound<Button> m_mailBtn;
};
