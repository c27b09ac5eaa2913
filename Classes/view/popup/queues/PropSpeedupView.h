#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <functional>
#include <vector>

class Button;
class CCLabelQJ;
class CountPicker;
class NineSprite;
class QueueInfo;
class ScrollView;
class Sprite;
class WaitInterface;

/**
 * Speeds up a building's queue with items: the player picks a kind and how many. A prop type tells the kind
 * of work: 3 training, 4 healing, 5 traps, 6 research, 7 the building itself, 8 forging.
 */
class PropSpeedupView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static PropSpeedupView* show(int propType, int buildingKey, int qid);
    /** How many items to use; for each popup with this layout. */
    static CountPicker* createPicker(Node* sliderContainer, Node* editBoxNode,
                                     const std::function<int()>& maximum,
                                     const std::function<void()>& onChange);
    using PopupBaseView::init;
    virtual bool init(int propType, int buildingKey, int qid);

    bool paysAtOnce() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

    virtual int getPropType() { return m_propType; }
    virtual int getQID() { return m_qid; }
    virtual int getBuildingID() { return m_buildingKey; }

    void onUseClick(RefObject* sender, unsigned event);
    void onAddClick(RefObject* sender, unsigned event);
    void onSubClick(RefObject* sender, unsigned event);
    /** Each second. */
    void updateProgressBar(float seconds);
    /** The server has answered. */
    void refreshView(RefObject* object);
    /** Closes when that queue is done. */
    void checkClose(RefObject* qid);

private:
    const QueueInfo* getQueue() const;
    float getTimeLeft() const;
    bool isInCity() const;
    bool isInValley() const;

    // The list
    void initDataList();
    void showItems(const Point& offset, float height);
    void setSelectSpritePosition();
    void autoBoundsScroll();
    int itemUnder(Touch* touch) const;

    // How many
    void initSliderBar();
    void refreshEditBox(float seconds = 0);
    void showCount();
    void playAnimation();
    void animationCallback();

    // Using
    void useTool();
    void sureToUseTool();
    void waitForNewTime();
    bool speedUp(int itemId, int count);
    void endWait();
    void closeDialog();

    CCSafeObject<WaitInterface> m_wait;
    int m_propType = 0;
    int m_qid = 0;
    int m_buildingKey = 0;
    std::vector<int> m_itemIds;
    int m_selected = -1; // places in the list, as the next
    int m_pending = -1;
    Point m_touchStart;
    Point m_listOffset;
    bool m_isDragging = false;
    int m_maxCount = 0;
    int m_secondsPerItem = 0;
    float m_timeLeft = 0; // as the count's bounds see it
    bool m_isBusy = false;
    bool m_isTouchInEditor = false;

    ScrollView* m_list = nullptr; // children of what the layout names
    Node* m_marker = nullptr;
    CCSafeObject<CountPicker> m_picker;

    Bound<Node> m_sprBG, m_nodeTime, m_nodeProp, m_nodeProp1, m_editNode, m_editBoxNode, m_sliderContainer;
    Bound<NineSprite> m_progressTime;
    Bound<CCLabelQJ> m_progressTxt, m_lblInfo, m_lblTitle, m_lblTimeTip;
    Bound<Sprite> m_sprBtn;
    Bound<Button> m_useBtn, m_addBtn, m_subBtn;
};

/** An item with its name and count. */
class PropSpeedupCell : public Node, public LayoutOwner
{
public:
    static PropSpeedupCell* create(int itemId);
    using Node::init;
    virtual bool init(int itemId);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    virtual int getItemID() { return m_itemId; }

private:
    int m_itemId = 0;
    Bound<CCLabelQJ> m_lblName, m_lblCount;
    Bound<Node> m_nodeIcon;
};
