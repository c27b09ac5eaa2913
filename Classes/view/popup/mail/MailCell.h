#pragma once

#include "view/popup/mail/MailRow.h"

/** A row of the mail box: a mail, a conversation, a list of reports, or the newest mail of a whole folder. */
class MailCell : public MailRow
{
public:
    static MailCell* create(MailInfo* mail, ScrollView* list);

    bool ccTouchBegan(Touch* touch, TouchEvent* event) override;

private:
    bool init(MailInfo* mail, ScrollView* list);
    void refreshView() override;
    void showReadPopUp() override;
    void deleteMail(int index) override;
    bool isTicked() const override;
    void tick(bool isTicked) override;
    float longestTap() const override { return 30; }
    bool& isAnyOpen() const override;

    bool isFolder() const;
    /** Under which the box keeps the mail. */
    std::string key() const;
    std::string sender() const;
    int unreadCount();
    void refreshStatus();
    void read();
    void openConversation();
};
