/*
 * Declares the row for one applicant and the popup that lists them. The popup owns the applicants
 * in m_applicants and hands each to a row, which shows it and sends the answer to it. Both classes
 * are filled through their layout, so their Bound members can be used only after init has loaded
 * it.
 */
#pragma once

#include "Ext/Bindings.h"
#include "engine/control/TableViewCell.h"
#include "view/popup/PopupBaseView.h"

#include <string>
#include <vector>

class AllianceInfoMember;
class Button;
class CCLabelQJ;
class ListView;
class NineSprite;

/** A player who wants to join, to be taken or turned away. */
class AllianceApplyCell : public TableViewCell, public LayoutOwner
{
public:
    static AllianceApplyCell* create(AllianceInfoMember* applicant);
    /* Shows another applicant in the same row; needs the bound nodes, and an applicant that is not
       null. */
    void setData(AllianceInfoMember* applicant);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;

private:
    bool init(AllianceInfoMember* applicant);
    void onManageBtnClick(RefObject* sender, unsigned event);
    void onMailClick(RefObject* sender, unsigned event);

    /* The buttons take the uid for their commands from here. */
    CCSafeObject<AllianceInfoMember> m_applicant;
    Bound<Node> m_iconPlaceHolder;
    Bound<CCLabelQJ> m_nameLabel;
    Bound<CCLabelQJ> m_powerLabel;
    Bound<Button> m_manageBtn;
    Bound<Button> m_mail;
    Bound<Node> m_rankNode;
    Bound<Node> m_infoNode;
};

/** All who want to join the player's alliance. */
class AllianceApplyView : public PopupBaseView, public LayoutOwner
{
public:
    static AllianceApplyView* create(const std::string& allianceId, bool fromMemberList);
    virtual std::string getAllianceId() { return m_allianceId; }
    virtual void setAllianceId(const std::string& id) { m_allianceId = id; }

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnter() override;

private:
    bool init(const std::string& allianceId, bool fromMemberList);
    void getUseApplyList(RefObject* result);
    void updateApplyList(RefObject* object);

    std::string m_allianceId;
    /* Chooses the title, and whether onEnter fills the list without waiting for the server. */
    bool m_fromMemberList = false;
    /* Entry i is row i of m_table, so a change here needs a reload of the table. */
    std::vector<CCSafeObject<AllianceInfoMember>> m_applicants;
    CCSafeObject<ListView> m_table;
    Bound<NineSprite> m_background;
    Bound<Node> m_listContainer;
    Bound<CCLabelQJ> m_tip;
    Bound<Node> m_applyNode;
    Bound<Node> m_btnNode;
    Bound<Button> m_showUserBtn;
};
