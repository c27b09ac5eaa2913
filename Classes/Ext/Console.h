#pragma once

#include "engine/base/RefObject.h"

/** Takes developers' commands from a network connection, one a line. */
class Console : public RefObject
{
public:
    static Console* getInstance();

    /** False when the port can't be opened or the console runs already. */
    bool listenOnTCP(int port);
    void stop();
};
