#pragma once

#include "view/popup/mail/MailRow.h"

/** A mail in the list of its folder. A finger slides the row away from the button that deletes it. */
class MailSystemCell : public MailRow
{
public:
    static MailSystemCell* create(MailInfo* mail, ScrollView* list);

    bool onAssignCCBMemberVariable(RefObject* target, const char* name, Node* node) override;
    ControlHandler onResolveCCBCCControlSelector(RefObject* target, const char* name) override;
    void ccTouchMoved(Touch* touch, TouchEvent* event) override;

private:
    void refreshView() override;
    void showReadPopUp() override;
    void deleteMail(int index) override;
    bool isTicked() const override;
    void tick(bool isTicked) override;
    void showTick() override;
    float longestTap() const override { return 20; }
    int callX() const override { return 302; }
    bool& isAnyOpen() const override;

    std::string age() const;
    void refreshStatus();
    void openModeratorThread();
    void onRemoveSaveClick(RefObject* sender, unsigned event);

    Bound<Node> m_removeSaveBtn; // of a mail that is kept
};
