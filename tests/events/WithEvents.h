/*
 * Sets up the ground for tests of events: a fixed time zone, no known tools, and short ways to the
 * controllers. SetUp() lets Game prepare itself first and then overwrites the clock and the tools,
 * so a derived fixture that overrides it has to call it.
 */
#pragma once

#include "Ext/Everyday.h"
#include "Ext/GUI/CCLabelQJ.h"
#include "controller/ActivityController.h"
#include "controller/LocalController.h"
#include "controller/PortActController.h"
#include "controller/ToolController.h"
#include "engine/node/Scene.h"
#include "kit/Find.h"
#include "kit/Game.h"
#include "kit/Listener.h"
#include "kit/ServerData.h"
#include "model/GlobalData.h"

#include <gmock/gmock.h>

/** A player two hours east of the server, with an empty bag. The test plays the server. */
class WithEvents : public Game
{
protected:
    /* In seconds, while setWorldTime() takes hours: 7200 / 3600 gives 2. */
    static constexpr int zone = 2 * 3600;

    void SetUp() override
    {
        Game::SetUp();
        global()->setWorldTime(noon(), zone / 3600);
        tools()->initToolData(ValueDict::create());
    }

    static GlobalData* global() { return GlobalData::shared(); }
    static ActivityController* events() { return ActivityController::getInstance(); }
    static PortActController* port() { return PortActController::getInstance(); }
    static ToolController* tools() { return ToolController::getInstance(); }
    /* A reference, so a test can change the tool in place. */
    static ToolInfo& item(int id) { return tools()->getToolInfoById(id); }

    /** Of some day, on the device's clock. */
    static long noon()
    {
        /* tm counts months from 0, so 5 is June; -1 leaves the question of summer time to
           mktime(). */
        tm parts = {};
        parts.tm_year = 126;
        parts.tm_mon = 5;
        parts.tm_mday = 15;
        parts.tm_hour = 12;
        parts.tm_isdst = -1;
        return mktime(&parts);
    }
    /** The server's milliseconds so many seconds from now. */
    static long long in(int seconds) { return (serverTime() + seconds) * 1000LL; }
    /* The dots take the elements as raw JSON, so strings must bring their own quotes. */
    static ValueArray* listOf(const std::string& elements)
    {
        return serverData(json(R"({"list": [...]})", elements))->getArray("list");
    }
    std::vector<std::string> shownTexts() const
    {
        std::vector<std::string> texts;
        for (CCLabelQJ* label : findAll<CCLabelQJ>(scene()))
            texts.emplace_back(label->getString());
        return texts;
    }
};
