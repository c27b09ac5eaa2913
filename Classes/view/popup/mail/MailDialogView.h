#pragma once

#include "engine/node/Node.h"

class MailInfo;

/** The mails with one person, or a chat room. */
class MailDialogView : public Node // a popup
{
public:
    static MailDialogView* create(MailInfo* mail);
};
