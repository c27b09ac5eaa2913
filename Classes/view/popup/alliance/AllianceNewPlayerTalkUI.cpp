#include "view/popup/alliance/AllianceNewPlayerTalkUI.h"

#include "engine/base/Log.h"

AllianceNewPlayerTalkUI* AllianceNewPlayerTalkUI::create()
{
    PENDING();
    return nullptr;
}
