#pragma once

#include "view/popup/PopupBaseView.h"

#include <string>

class PlayerInfo;

/** A player in numbers. */
class RoleInfoView : public PopupBaseView
{
public:
    static RoleInfoView* create(PlayerInfo* player, int unused, const std::string& achievePercent,
                                const std::string& medalCount, const std::string& medalId);
    /** Opens that player's profile. */
    static void createInfoByUid(const std::string& uid);
};
