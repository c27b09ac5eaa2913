#pragma once

#include "view/popup/PopupBaseView.h"

#include <string>

class AllianceDonateInfo;

/** What can be done with another player: write to him, see his profile. */
class PlayerInfoBtnPopUpView : public PopupBaseView
{
public:
    static PlayerInfoBtnPopUpView* create(const std::string& uid);
    void InitCommonBtns(const std::string& name, const std::string& uid, bool withMail);
    /** For a row of the alliance's donations. */
    void InitBtns(AllianceDonateInfo* member);
};
