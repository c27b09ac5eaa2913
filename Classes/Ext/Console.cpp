#include "Ext/Console.h"

#include "engine/base/Log.h"

Console* Console::getInstance()
{
    static Console console;
    return &console;
}

bool Console::listenOnTCP(int /*port*/)
{
    PENDING();
    return false;
}

void Console::stop()
{
    PENDING();
}
