/*
 * Declares a popup that keeps the open state of its sections itself and redraws when notices
 * arrive. The layout loader fills the Bound members by name, so they can be used only once init
 * has loaded the layout.
 */
#pragma once

#include "Ext/Bindings.h"
#include "view/popup/PopupBaseView.h"
#include "view/popup/alliance/AllianceSignCell.h"

#include <array>

class Button;
class CCLabelQJ;
class ListView;
class NineSprite;

/** What the alliance has done today, and the rewards for it. */
class AllianceSignView : public PopupBaseView, public LayoutOwner
{
public:
    /** The section that is open at first. */
    static AllianceSignView* create(int initialSection);
    Node* getGuideNode(const std::string& name) override;

    /* These three answer notices, hence the common parameter; only updateInfo reads it. */
    void updateInfo(RefObject* cell);
    void updateData2(RefObject* object);
    void updateAllianceActProgress(RefObject* object);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void onEnter() override;

private:
    bool init(int initialSection);
    void showReminderButton();
    void addProgressBars();
    void initTableView(int initialSection);
    void setProgress(int ring, float value, int maximum);
    void onClickRemind(RefObject* sender, unsigned event);
    void reminded(RefObject* result);
    void onProgressClick(RefObject* sender, unsigned event);

    /* By row index. The table's cell and size functions both read it, so a change shows only after
       a reload. */
    std::array<bool, AllianceSignCell::sectionCount> m_isExpanded{};
    CCSafeObject<ListView> m_table;
    Bound<NineSprite> m_background;
    Bound<CCLabelQJ> m_label1, m_label2, m_label3, m_label4, m_label5;
    Bound<Node> m_ProgressBarNode, m_funNode;
    Bound<Button> m_btnSendMailUnSign;
};
