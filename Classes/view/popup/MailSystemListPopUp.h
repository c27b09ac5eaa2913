#pragma once

#include "engine/node/Node.h"

/** The mails of a folder. */
class MailSystemListPopUp : public Node // a popup
{
public:
    static MailSystemListPopUp* create(int folder);
};
