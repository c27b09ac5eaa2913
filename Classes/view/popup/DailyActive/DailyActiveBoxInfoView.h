#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

class Button;
class CCLabelQJ;
class DailyActiveBoxInfo;
class ListView;
class ValueArray;

/** What a box of the day holds. An open one is claimed here. */
class DailyActiveBoxInfoView : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    /** The id is the points that the box needs; the number is its place on the strip. */
    static DailyActiveBoxInfoView* create(const std::string& boxId, int boxNumber);
    void initBoxInfo();
    void reloadData(RefObject* unused);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(const std::string& boxId, int boxNumber);
    void showTexts(const std::string& title, const char* button);
    void addParticle();
    void playGiftAnim(float seconds);
    void onOkClick(RefObject* sender, unsigned event);
    void doCloseAction();

    Bound<Node> m_mainNode;
    Bound<Node> m_listNode;
    Bound<Node> m_touchNode;
    Bound<Node> m_congratureNode;
    Bound<Node> m_particleNode1;
    Bound<Node> m_particleNode2;
    Bound<CCLabelQJ> m_titleTTF;
    Bound<CCLabelQJ> m_congratuTTF;
    Bound<Button> m_okBtn;
    CCSafeObject<ValueArray> m_boxRewards;
    CCSafeObject<ListView> m_table;
    std::string m_boxId;
    int m_boxNumber = 0;
};
