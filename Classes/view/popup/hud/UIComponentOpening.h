#pragma once

#include "Ext/CCSafeNotificationCenter.h"
#include "Ext/ChatService/ChatServiceGlintbox.h"
#include "controller/GuideController.h"
#include "controller/PopupViewController.h"
#include "controller/SoundController.h"
#include "engine/base/BoxedValue.h"
#include "model/GlobalData.h"
#include "view/shapes/ByScreen.h"

// What the head-up display's buttons and touches have in common.

/** Up to the settings' wheel. */
inline int chatLineWidth()
{
    return byScreen(286, 686);
}

inline void playConfirm()
{
    SoundController::sharedSound()->playEffects("ui_confirm");
}

inline void openPanel(PopupBaseView* view)
{
    PopupViewController::getInstance()->addPopupInView(view);
}

inline void openPopup(PopupBaseView* view)
{
    PopupViewController::getInstance()->addPopupView(view);
}

inline bool isPopupOpen()
{
    return PopupViewController::getInstance()->getCurrentPopupView() != nullptr;
}

/** The shell's chat window lies over the game: nothing below it needs refreshing. */
inline bool isCoveredByChat()
{
    return GlobalData::shared()->android_native_chat == 1 && ChatServiceGlintbox::isChatShowing;
}

/** What the player did, for the tutorial. */
inline void tellGuide(const char* action)
{
    CCSafeNotificationCenter::sharedNotificationCenter()->postNotification(GuideController::guideIndexChange,
                                                                           BoxedText::create(action));
}
