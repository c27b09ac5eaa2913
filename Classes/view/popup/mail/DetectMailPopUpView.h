#pragma once

#include "Ext/BoundLabel.h"
#include "view/popup/mail/MailReader.h"

class DetectBgCell;

/** What the player's scouts have seen, or the warning that another's have seen him. */
class DetectMailPopUpView : public ReportReader
{
public:
    static DetectMailPopUpView* create(MailInfo* mail);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    void onEnter() override;

private:
    bool init(MailInfo* mail);
    void refreshView() override;
    bool tapSection(Node* section, Touch* touch) override;
    CommandBase* createShare() override;
    /** An empty one where the mail has none. */
    ValueDict* report() const;

    // The sections; each is left out where the scouts have not seen that much.
    void addPlayerInfo();
    void addResourceInfo();
    void addCityDefence();
    void addSelfHeroInfo();
    void addAllianceHelpInfo();
    void addFortInfo();
    void addScienceInfo();
    void addTalentInfo();
    void addAbilityInfo();

    void coverResources(const Node* section, int rows);
    /** With a gap above it. */
    void place(DetectBgCell* section);
    void resetCellBG(DetectBgCell* section);

    BoundLabel m_mailTitle;
    BoundLabel m_toplTitle;
};
