#pragma once

#include "Ext/Bindings.h"
#include "engine/base/ValueArray.h"
#include "engine/base/ValueDict.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class Button;
class CCLabelQJ;
class NineSprite;
class SystemLabel;

/** A map of the zones of which only so many may be open: what each holds, and its price. */
class ChooseUnlockBigTile : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static ChooseUnlockBigTile* create(int zone);

    HudModes hudModes() const override { return {.opened = HudModes::ownTitle}; }
    bool paysAtOnce() const override { return true; }
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    void onExit() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(int zone);
    void initData();
    void initUI();
    void updateSelectedNode();
    void showContents(const std::vector<std::string>& contents);
    void showPrice();
    int getCostGold() const;
    void ifShowSelectedSkin(int zone, bool show);

    /** The text id of the touched picture's tip, or -1. */
    int doTouchIcon(Touch* touch);
    void runTouchIconAct(Node* icon, float scale);
    void showTouchTips(int textId);
    void hideTouchTips();
    void onlockTile(RefObject* sender, unsigned event);

    Bound<Node> m_zones;
    Bound<Node> m_iconsNode;
    Bound<Node> m_costNode;
    Bound<CCLabelQJ> m_costLab;
    Bound<CCLabelQJ> m_zoneName;
    Bound<CCLabelQJ> m_unlockTips;
    Bound<CCLabelQJ> m_choseZoneTips;
    Bound<Button> m_unlockBtn;
    Bound<CCLabelQJ> m_btnMsgLabel;
    Bound<Node> m_itemTipsNode;
    Bound<SystemLabel> m_itemName;
    Bound<NineSprite> m_itemTipsBack;

    int m_zoneId = 0;                     // the selected one
    int m_touchedZone = -1;               // under the finger
    CCSafeObject<ValueDict> m_zoneNodes;  // by the zone's id
    CCSafeObject<ValueArray> m_iconNodes; // the places for what a zone holds
    CCSafeObject<ValueArray> m_itemIcons; // the pictures on them
};
