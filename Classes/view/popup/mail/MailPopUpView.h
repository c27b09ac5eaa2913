#pragma once

#include "engine/node/Node.h"

/** The mail box. */
class MailPopUpView : public Node // a popup
{
public:
    static MailPopUpView* create(int tab);
};
