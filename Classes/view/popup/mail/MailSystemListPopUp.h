/*
 * Declares the page that lists one folder's mails, filling in the steps its base class leaves to
 * each list.
 */
#pragma once

#include "view/popup/mail/MailListPopUp.h"

/** The mails of a folder. */
class MailSystemListPopUp : public MailListPopUp
{
public:
    static MailSystemListPopUp* create(int folder);

    void onEnter() override;

private:
    bool init(int folder);
    Keys findRows() override;
    MailRow* createRow(MailInfo* mail) override;
    void requestNextPage() override;
    void tick(const Keys& keys) override;
    void deleteTicked() override;
    bool staysWithoutRows() override;
    bool isKnownToBeEmpty() const override;
    void refreshView() override;

    int m_type = 0; // a MailFolder
    // From deleteTicked until a refresh finds canOp() false.
    bool m_isDeleting = false;
};
