#pragma once

#include "view/popup/mail/MailListPopUp.h"

#include <map>

/** The mail box: each folder as one row, and below them the mails of persons and of the system. */
class MailPopUpView : public MailListPopUp
{
public:
    static MailPopUpView* create(int tab);

    HudModes hudModes() const override { return HudModes::always(HudModes::mailBox); }
    void pressReturn() override;
    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;

private:
    bool init() override;
    Keys findRows() override;
    MailRow* createRow(MailInfo* mail) override;
    bool cameWithItsContent(const MailInfo& mail) const override;
    void requestNextPage() override;
    void tick(const Keys& keys) override;
    void onNothingToClaim() override;
    void refreshView() override;
    void requestFirstPage(float seconds);

    std::map<std::string, int> m_folderRows; // by the mail that stands for the folder
    // Shown while something there is unread
    Bound<Node> m_userUnreadNode;
    Bound<Node> m_sysUnreadNode;
    Bound<Node> m_saveUnreadNode;
};
