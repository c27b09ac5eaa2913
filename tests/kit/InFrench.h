/*
 * Wraps any fixture so that the language changes before its own begin() and turns back to English
 * after its own TearDown().
 */
#pragma once

#include "kit/Speak.h"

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
};
