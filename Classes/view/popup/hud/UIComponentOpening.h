#pragma once

#include "Ext/CCCommonUtils.h"
#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "Ext/Everyday.h"
#include "controller/GuideController.h"
#include "controller/PopupViewController.h"
#include "controller/SoundController.h"
#include "engine/base/BoxedValue.h"
#include "model/GlobalData.h"

// What the head-up display's buttons and touches have in common.

inline void playConfirm()
{
    SoundController::sharedSound()->playEffects("ui_confirm");
}

inline bool isPopupOpen()
{
    return PopupViewController::getInstance()->getCurrentPopupView() != nullptr;
}

/** Pads that show the telephone's panels have a title bar of their own. */
inline bool hasPadTitle()
{
    return isHD() && !CCCommonUtils::getIsHDViewPort();
}

/** The shell's chat window lies over the game: nothing below it needs refreshing. */
inline bool isCoveredByChat()
{
    return GlobalData::shared()->android_native_chat == 1 && ChatServiceGlintbox::isChatShowing;
}
