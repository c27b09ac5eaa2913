#pragma once

#include "view/popup/alliance/AlliancePage.h"

/** The finder's page of an alliance, which may ask more of applicants than they have. */
class CheckAllianceInfoView : public AlliancePage
{
public:
    static CheckAllianceInfoView* create(AllianceInfo* alliance);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init(AllianceInfo* alliance);
    void arrange();
    void showMembershipButtons() override;
    /** Too weak for what a closed alliance asks. */
    bool isRestricted() const;

    bool refusesToAct() override;
    bool isOfHomeServer() const override;
    void showIntroduction() override;
    void joinAlliacne(RefObject* sender, unsigned event) override;
    void applyAlliacne(RefObject* sender, unsigned event) override;
    void success(ValueDict* params) override;
    void cancelApply(ValueDict* params) override;

    Bound<Node> m_container;
    Bound<Node> m_middleNode;
    Bound<Node> m_zhandouNode;
    Bound<Node> m_renshuNode;
    Bound<Button> m_RestrictApply;
};
