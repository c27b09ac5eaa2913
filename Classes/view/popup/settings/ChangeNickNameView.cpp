#include "view/popup/settings/ChangeNickNameView.h"

#include "engine/base/Log.h"

ChangeNickNameView* ChangeNickNameView::create(const std::string& /*itemUuid*/)
{
    PENDING();
    return nullptr;
}
