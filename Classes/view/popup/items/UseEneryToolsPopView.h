#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"
#include "view/shapes/WaitSign.h"

#include <vector>

class Button;
class CCLabelQJ;
class CountPicker;
class NineSprite;
class ScrollView;
class Sprite;

/** Refills stamina: the player picks one of his items and how many. It closes when he is full or has none. */
class UseEneryToolsPopView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static UseEneryToolsPopView* create();
    void refreshTools(RefObject* object);

    bool paysAtOnce() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init() override;
    void initUI();
    void initScrollView();
    void initSliderBar();
    void refreshEneryProgress(float seconds);

    // Which item
    void clearAllCell();
    bool isListed(int index) const { return index >= 0 && index < static_cast<int>(m_itemIds.size()); }
    void setSelectSpritePosition();
    void playAnimation();
    void animationCallback();

    // How many
    void refreshEditBox(float seconds = 0);
    void onAddClick(RefObject* sender, unsigned event);
    void onSubClick(RefObject* sender, unsigned event);

    // Using
    void onUseClick(RefObject* sender, unsigned event);
    void useTool();
    void sureToUseTool();
    void showInterFace();
    void removeInterFace();

    Bound<CCLabelQJ> m_lblTitle;
    Bound<CCLabelQJ> m_progressTxt;
    Bound<CCLabelQJ> m_lblTimeTip;
    Bound<CCLabelQJ> m_lblInfo;
    Bound<NineSprite> m_progressTime;
    Bound<Button> m_subBtn;
    Bound<Button> m_addBtn;
    Bound<Button> m_useBtn;
    Bound<Node> m_nodeProp1; // holds the strip
    Bound<Node> m_nodeProp;  // where it takes touches
    Bound<Node> m_sprBG;
    Bound<Button> m_leftArrow;
    Bound<Button> m_rightArrow;
    Bound<Node> m_sliderContainer;
    Bound<Node> m_editBoxNode;
    Bound<Sprite> m_sprBtn;
    CCSafeObject<ScrollView> m_strip;
    CCSafeObject<Node> m_highlight;
    CCSafeObject<CountPicker> m_picker;
    WaitSign m_waitInterface;
    std::vector<int> m_itemIds;
    int m_selected = 0;
    int m_touched = 0; // the place in the strip where the finger landed
    int m_maxCount = 0;
    bool m_isBusy = false; // a use is on its way
};
