#pragma once

#include "controller/LocalController.h"
#include "engine/files/UserDefaults.h"

#include <string>

/** The player chooses this language, such as "fr". What is on the screen stays as it is until he logs in
 * anew. */
inline void speak(const std::string& language)
{
    UserDefaults::shared()->setText("preferred-language", language);
    LocalController::shared()->setLang("");
    LocalController::shared()->init();
}
