#pragma once

#include "view/popup/PopupBaseView.h"

#include <string>

/** Picks a player from a list, for what the number says. */
class AllianceInviteView : public PopupBaseView
{
public:
    enum Use
    {
        mailRecipient = 3 // tells the name by "msg.user.choose"
    };

    static AllianceInviteView* create(int positionId, int use, const std::string& presentId,
                                      const std::string& presentName);
};
