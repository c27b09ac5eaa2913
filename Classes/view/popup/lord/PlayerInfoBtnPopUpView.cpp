#include "view/popup/lord/PlayerInfoBtnPopUpView.h"

#include "engine/base/Log.h"

PlayerInfoBtnPopUpView* PlayerInfoBtnPopUpView::create(const std::string& /*uid*/)
{
    PENDING();
    return nullptr;
}

void PlayerInfoBtnPopUpView::InitCommonBtns(const std::string& /*name*/, const std::string& /*uid*/,
                                            bool /*withMail*/)
{
    PENDING();
}

void PlayerInfoBtnPopUpView::InitBtns(AllianceDonateInfo* /*member*/)
{
    PENDING();
}
