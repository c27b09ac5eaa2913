/*
 * Declares the two kinds of resource report rows and their common base. The base adds to a tile
 * row the identity of the report, and each row adds its own layout, its filling and the
 * calculation of its height.
 */
#pragma once

#include "Ext/BoundLabel.h"
#include "view/popup/mail/TileReportCell.h"

#include <array>

class Button;
class MailListInfo;
class MailResourceHelpInfo;
class MailResourceInfo;

/** What can be deleted alone. No layout shows the button. */
class ResourceReportCell : public TileReportCell
{
public:
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

protected:
    void showIn(MailListInfo* list, const std::string& reportUid, int type);

    /* The gathering row puts all its lines in here, while the row of sent resources uses it as its
       first slot. Both empty it before filling. */
    Bound<Node> m_PicNode;

private:
    void onDeleteBtnClick(RefObject* sender, unsigned event);

    /* Set together with the uid and type by showIn, which must have run before a click, as the
       handler uses the list without a check. */
    CCSafeObject<MailListInfo> m_list;
    std::string m_reportUid;
    int m_type = 0;
    Bound<Button> m_deleteBtn;
};

/** What one march has gathered, and found besides. */
class MailResourceCell : public ResourceReportCell
{
public:
    static MailResourceCell* create(MailResourceInfo* report, MailListInfo* list);
    void setData(MailResourceInfo* report, MailListInfo* list);
    /* Tied to the spacing in setData; change both together. */
    static int heightOf(const MailResourceInfo& report);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(MailResourceInfo* report, MailListInfo* list);
    void addLine(const std::string& name, int amount, int gap);

    /* Height of the next line within m_PicNode: 0 for the first, then falling. setData resets it. */
    int m_lineY = 0;
    Bound<CCLabelQJ> m_nameText;
    Bound<Node> m_node2;
};

/** What one ally has sent. */
class MailResourceHelpCell : public ResourceReportCell
{
public:
    static MailResourceHelpCell* create(MailResourceHelpInfo* report, MailListInfo* list);
    void setData(MailResourceHelpInfo* report, MailListInfo* list);
    static int heightOf(const MailResourceHelpInfo& report);
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(MailResourceHelpInfo* report, MailListInfo* list);

    /* Filled in the order of the rewards, two to a line. */
    std::array<CCSafeObject<Node>, 4> m_slots;
    BoundLabel m_nameText;
    Bound<Node> m_rewardNode;
    Bound<Node> m_totalNode;
    Bound<NineSprite> m_rewardBG;
};
