#pragma once

#include "engine/node/Node.h"

#include <string>

class MailWritePopUpView : public Node // a popup
{
public:
    static MailWritePopUpView* create(const std::string& toName, const std::string& title,
                                      const std::string& allianceId, const std::string& thanksUid);
};
