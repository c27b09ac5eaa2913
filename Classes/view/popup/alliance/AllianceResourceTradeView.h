#pragma once

#include "view/popup/PopupBaseView.h"

#include <string>

/** Sends resources to a member. */
class AllianceResourceTradeView : public PopupBaseView
{
public:
    /** Shows itself once the server has told about the member. */
    static void createResurceTradeByUid(const std::string& uid, int pointId, int cityLv);
};
