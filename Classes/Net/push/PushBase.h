#pragma once

#include <initializer_list>
#include <string_view>
#include <vector>

class GlobalData;
class ValueDict;

/** A row of the router's table. */
struct PushRoute
{
    std::string_view key;
    void (*handle)(ValueDict* message);
    /** The server's switch that must be 1, if there is one. */
    int GlobalData::*neededSwitch = nullptr;
};

/** A feature's rows. Each file of pushes ends with one of these, which enters them as the core is loaded. */
struct PushRoutes
{
    PushRoutes(std::initializer_list<PushRoute> rows);
};

/**
 * Leads each message of the server that no command waits for to the handler of its key.
 *
 * A new push is a handler of the form of `PlayerInfoPush` and a row at the end of its feature's file. Until
 * the log-in data are applied, and while the app is in the background, none arrives.
 */
class PushBase
{
public:
    static void handleResponse(ValueDict* message);

    /** A push's "params"; null, with a log line, when it has none: its handler then changes nothing. */
    static ValueDict* paramsOf(ValueDict* message);
    /** For a push that means something without them too. */
    static ValueDict* paramsOrEmpty(ValueDict* message);

    /** The handler of a push that a controller takes itself. */
    template <class Controller>
    static void to(ValueDict* message)
    {
        Controller::getInstance()->handleResponse(message);
    }

    static const std::vector<PushRoute>& routes();
};
