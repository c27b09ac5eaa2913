#pragma once

#include "Ext/Bindings.h"
#include "Ext/ParticleBatches.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class Button;
class CCLabelQJ;
class NineSprite;
class ValueDict;

/** The wall's defence and the fire that eats it: a free repair now and then, and gold against the fire. */
class CityDefenseView : public PopupBaseView, public LayoutOwner
{
public:
    /** Nothing depends on the key. */
    static CityDefenseView* create(int buildKey);
    void updateInfo() { onEnterFrame(0); }

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onExit() override;

private:
    bool init() override;
    void fitWindow();

    void onEnterFrame(float seconds);
    void showRepair(double now);
    void enableRepair(bool enabled);
    void showFire(bool isBurning, double now);
    /** Lights the flames, or puts them out. */
    void changeST(bool burns);
    void addFlame(const std::string& name, const Point& place);

    void onClickAddDefense(RefObject* sender, unsigned event);
    void onUpdateDefenseCallback(ValueDict* params);
    void onFuFeiClick(RefObject* sender, unsigned event);
    void fuFeiHandle();
    void sendSuccess(ValueDict* params);
    void onHelpClick(RefObject* sender, unsigned event);

    int m_currentValue = 0; // as shown
    bool m_showsFlames = false;
    ParticleBatches m_flames;
    Bound<Node> m_mainNode;
    Bound<Node> m_bNode;
    Bound<NineSprite> m_renderBG;
    Bound<Node> m_smokeNode;
    // The defence
    Bound<NineSprite> m_defbar;
    Bound<NineSprite> m_fullbar;
    Bound<CCLabelQJ> m_defbarLabel;
    Bound<CCLabelQJ> m_defMsgLabel;
    Bound<CCLabelQJ> m_fullTip;
    // The repair
    Bound<Button> m_defBtn;
    Bound<CCLabelQJ> m_fireLabel;
    Bound<CCLabelQJ> m_defLabel;
    // The fire
    Bound<Node> m_middleNode;
    Bound<CCLabelQJ> m_statusTxt;
    Bound<CCLabelQJ> m_statusDesc;
    Bound<CCLabelQJ> m_timeTxt;
    Bound<CCLabelQJ> m_timeDesc;
    Bound<Button> m_fufeiBtn;
    Bound<CCLabelQJ> m_fuFeiBtnTxt;
    Bound<CCLabelQJ> m_fuFeiValue;
};
