#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "engine/input/TouchDelegate.h"

class CCLabelQJ;
class SystemLabel;
class Sprite;

/** A section of the sign-in panel: a header with the number of open rewards, and below it the content. */
class AllianceSignCell : public TableViewCell, public LayoutOwner, public TouchDelegate
{
public:
    enum Section
    {
        signIn = 0, // of the whole alliance
        contribution = 1,
        personal = 2,
        territoryTax = 3
    };
    static constexpr int sectionCount = 4;
    static constexpr float headerHeight = 88;
    static constexpr float contentHeight = 370;
    /** A notice with the cell whose header was tapped. Its row is the section. */
    static constexpr const char* tapped = "update_item_or_close";
    static constexpr int signInTag = 10022; // of that section's content

    static AllianceSignCell* create(int section, bool isExpanded);
    void setData(int section, bool isExpanded);
    Node* getPanelChildByTag(int tag) const { return m_panelNode->getChildByTag(tag); }
    void updateTipsNum(RefObject* object);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnter() override;
    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;
    void ccTouchEnded(Touch* touch, TouchEvent* event) override;

private:
    bool init(int section, bool isExpanded);
    int openRewards() const;

    int m_section = signIn;
    Bound<Sprite> m_bg, m_arrow;
    Bound<Node> m_iconNode, m_panelNode, m_panelTitleNode, m_touchNode, m_tipsNode;
    Bound<SystemLabel> m_nameTxt;
    Bound<CCLabelQJ> m_tipsNum;
};
