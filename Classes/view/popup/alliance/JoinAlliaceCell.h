#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"

class AllianceInfo;
class CCLabelQJ;
class CCLabelQJTTF;

/** An alliance in the finder, which a tap opens; or the row that says how to get more. */
class JoinAlliaceCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    static constexpr int layoutTag = 111;
    static constexpr int moreTag = 222;

    /** Touches outside the area are not the row's. */
    static JoinAlliaceCell* create(AllianceInfo* alliance, Node* area);
    /** Null for the last row. */
    void updateAllianceInfo(AllianceInfo* alliance);
    void setHighlight();
    void unHighlight();

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(AllianceInfo* alliance, Node* area);
    void tint(const Color3B& color);
    void onViewClick(RefObject* sender, unsigned event);

    Bound<CCLabelQJTTF> m_nameTxt;
    Bound<CCLabelQJTTF> m_leaderTxt;
    Bound<CCLabelQJTTF> m_allianceNumTxt;
    Bound<CCLabelQJTTF> m_appTxt;
    Bound<CCLabelQJTTF> m_forceTxt;
    Bound<CCLabelQJTTF> m_language;
    Bound<Node> m_appNode;
    Bound<Node> m_allianceIcon;
    Bound<Node> m_clickNode;
    Bound<Node> m_backNode;
    Bound<Node> m_RestrictIcon;

    CCSafeObject<AllianceInfo> m_alliance;
    Node* m_area = nullptr; // holds the table
};
