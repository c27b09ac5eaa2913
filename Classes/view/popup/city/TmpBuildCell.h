#pragma once

#include "Ext/Bindings.h"
#include "engine/base/WeakNode.h"
#include "engine/input/TouchDelegate.h"

#include <string>

class CCLabelQJ;
class FunBuildInfo;

/** What one building makes in an hour; while it is worked on, now and afterwards. A tap leads to it. */
class TmpBuildCell : public Node, public LayoutOwner, public TouchDelegate
{
public:
    /** With the resource's bonus, in percent. */
    static TmpBuildCell* create(int buildKey, float effect);
    /** Outside of it touches are ignored; without one all are. */
    void setTouchNode(Node* clipNode) { m_clipNode = clipNode; }

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(int buildKey, float effect);
    void showWork(const FunBuildInfo& building, const std::string& output);
    void showBoosted(const std::string& level, const std::string& output, int bonus);
    void showNormal(const std::string& level, const std::string& output, int bonus);

    Bound<Node> m_iconNode;
    Bound<Node> m_bg;
    Bound<Node> m_normalNode;
    Bound<CCLabelQJ> m_lvLabel;
    Bound<CCLabelQJ> m_valueLabel;
    Bound<CCLabelQJ> m_valueAddLabel;
    Bound<CCLabelQJ> m_addHLabel;
    Bound<Node> m_upNode;
    Bound<CCLabelQJ> m_curLvLabel;
    Bound<CCLabelQJ> m_nextLvLabel;
    Bound<CCLabelQJ> m_curValueLabel;
    Bound<CCLabelQJ> m_nextValueLabel;
    Bound<Node> m_effNode;
    Bound<CCLabelQJ> m_efflvLabel;
    Bound<CCLabelQJ> m_effValueLabel;
    Bound<CCLabelQJ> m_effValue2Label;
    Bound<CCLabelQJ> m_tmp1Label;
    Bound<CCLabelQJ> m_hLabel;

    int m_buildKey = 0;
    WeakNode m_clipNode;
};
