#pragma once

#include "controller/LocalController.h"
#include "engine/files/UserDefaults.h"

/** Any fixture whose player reads French. */
template <class Fixture>
class InFrench : public Fixture
{
public:
    using Fixture::Fixture;

protected:
    void begin() override
    {
        speak("fr");
        Fixture::begin();
    }
    void TearDown() override
    {
        Fixture::TearDown();
        speak("en");
    }

private:
    static void speak(const char* language)
    {
        UserDefaults::shared()->setText("preferred-language", language);
        LocalController::shared()->setLang("");
        LocalController::shared()->init();
    }
};
