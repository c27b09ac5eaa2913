/*
 * Declares a row of the profile's list and the interface through which it reaches its holder, so
 * that the row need not know the view.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/input/TouchDelegate.h"

#include <string>

class CCLabelQJ;

/** Explains a figure of the profile while a finger rests on it. */
class RoleCellDelegate
{
public:
    virtual ~RoleCellDelegate() = default;
    virtual void showTipNode(const std::string& name, const std::string& description, Touch* touch) = 0;
    // Also called when no tip is showing, since endPress follows each lifted finger.
    virtual void hideTipNode() = 0;
};

/** A figure of the profile's list. */
class RoleCell : public Node, public LayoutOwner, public TouchDelegate
{
public:
    static RoleCell* create(const std::string& name, const std::string& value, int bgType);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

    std::string m_description;
    // Not owned and null until the holder sets it after create; it must stay valid as long as the
    // row uses it.
    RoleCellDelegate* m_delegate = nullptr; // the profile that holds it

private:
    bool init(const std::string& name, const std::string& value, int bgType);
    void showTip(float seconds);
    void endPress();

    Bound<CCLabelQJ> m_nameTxt;
    Bound<CCLabelQJ> m_valueTxt;
    Bound<Node> m_bg1;
    Bound<Node> m_bg2;
    bool m_isTouching = false;
    // Height where the press began; it counts only while m_isTouching is true.
    int m_touchStartY = -1;
};
