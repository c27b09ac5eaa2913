#pragma once

#include "view/popup/PopupBaseView.h"

#include <string>

/** Picks a player: to invite, to appoint, to give something to, or to write to. */
class AllianceInviteView : public PopupBaseView
{
public:
    enum Purpose
    {
        invite = 0,
        appoint = 1,   // with the office's id, which alone decides
        kingsGift = 2, // the texts are the gift's id and the id of its name
        recipient = 3, // of a mail: msg.user.choose brings his name
        giftPack = 4   // the first text is the pack's id
    };

    static AllianceInviteView* create(int office, int purpose, const std::string& first,
                                      const std::string& second);
};
