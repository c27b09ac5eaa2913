#pragma once

#include "Ext/Bindings.h"
#include "Ext/CCAniNode.h"
#include "controller/QueueController.h"
#include "engine/input/TouchDelegate.h"

#include <initializer_list>
#include <string>

class Button;
class CCLabelQJ;
class FunBuildInfo;
class PopupBaseView;
class Sprite;

/** The buttons round a building of the valley. The valley has one such ring, and moves it. */
class DragonBuildBtnsView : public CCAniNode, public LayoutOwner, public TouchDelegate
{
public:
    static DragonBuildBtnsView* create();
    bool init() override;
    void onShow(int buildKey);
    void onHide();
    /** At once, and ends the building's highlight; `forget` makes the next tap on it a new one. */
    void onHideShadow(bool forget);
    /** For the tutorial; the next press then counts for that button. */
    Node* getGuideNode(const std::string& name);

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    struct Slot
    {
        CCSafeObject<Button> button;
        CCSafeObject<Node> container;
        CCSafeObject<Node> icon;
        Bound<CCLabelQJ> title;
    };

    FunBuildInfo* record() const;
    bool isBusy() const;
    void onShowInfo();
    void showBusy(bool busy);
    bool onUpdateToolBtn(int kind);
    int getSPDTypeByBuildingState() const;
    void onEnterFrame(float seconds);
    void refreshJob();
    void refreshItem();
    void animationFunc();
    void showButton(int number, bool show);
    void setIcon(int number, const std::string& frame);
    void place(std::initializer_list<int> numbers);

    bool isPressRedirected();
    void onGuidClick();
    void closeForPress();
    void openDetails(PopupBaseView* panel, const char* step);
    void onBtn1Click(RefObject* sender, unsigned event);
    void onBtn2Click(RefObject* sender, unsigned event);
    void onBtn3Click(RefObject* sender, unsigned event);
    void onBtn4Click(RefObject* sender, unsigned event);
    void onBtn5Click(RefObject* sender, unsigned event);

    int m_toolItemId = 0; // on button 5
    int m_buildingKey = 0;
    int m_gold = 0; // ends the job that is followed
    int m_buildType = 0;
    int m_qid = QueueController::noQueue;
    int m_leftTime = 0;
    std::string m_guideKey; // the button that the tutorial asked for
    bool m_isReady = false; // it has appeared

    Slot m_slots[5];
    Bound<Node> m_toolNode;
    Bound<CCLabelQJ> m_goldLabel;
    Bound<Node> m_spdNode;
    Bound<CCLabelQJ> m_msg5;
    Bound<CCLabelQJ> m_msgV5;
    Bound<Node> m_nameNode;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<Node> m_IncreasedNode;
    Bound<Sprite> m_IncreasedGold;
    Bound<CCLabelQJ> m_IncreasedGlodTxt;
    Bound<CCLabelQJ> m_IncreasedTime;
    Bound<Node> m_touchNode;
};
