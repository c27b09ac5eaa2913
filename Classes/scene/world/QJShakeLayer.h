/*
 * Declares a popup for one monster at a time, whose tile and id are kept here so that the labels,
 * the jump and the march refer to the same target.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"
#include "view/popup/PopupBaseView.h"

#include <string>

class Button;
class CCLabelQJ;
class Sprite;

/** A monster that was found by shaking the phone, and the way to it. No screen opens it. */
class QJShakeLayer : public PopupBaseView, public LayoutOwner, public TouchDelegate
{
public:
    static QJShakeLayer* create(int tileIndex, int monsterId);
    /** Another monster slides in. */
    void refreshInfo(int tileIndex, int monsterId);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(int tileIndex, int monsterId);
    void setMonster(int tileIndex, int monsterId);
    /* False for the first showing, true when another monster replaces the last. */
    void initLayerInfo(bool animate);
    double getDistance() const;
    void onGotoPoint(RefObject* sender, unsigned event);
    void onClose(RefObject* /*sender*/, unsigned /*event*/) { closeSelf(); }

    int m_tileIndex = 0;
    /* Derived from m_tileIndex in setMonster(), so the two must change together: the march uses
       the index, the distance and the jump use the point. */
    Point m_tilePoint;
    std::string m_monsterId;
    /* From here on, the members are bound by name while the layout loads. */
    Bound<Node> m_picNode;
    Bound<CCLabelQJ> m_titleLb;
    Bound<CCLabelQJ> m_subTitleLb;
    Bound<CCLabelQJ> m_infoLb;
    Bound<CCLabelQJ> m_disLb;
    Bound<CCLabelQJ> m_pointLb;
    Bound<Sprite> m_shakeSp;
    Bound<Sprite> m_toushSp;
    Bound<Button> m_gotoBtn;
    Bound<Button> m_closeBtn;
    Bound<Node> m_rightNode;
    Bound<Node> m_touchNode;
};
