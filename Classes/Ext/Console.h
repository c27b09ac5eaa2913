#pragma once

#include "engine/base/RefObject.h"

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

/**
 * Takes developers' commands from a network connection, one a line: facts about the game, its frame rate,
 * particles, textures and stored values. Only this device can connect. A thread of its own serves it;
 * whatever touches the game runs on the GL thread.
 */
class Console : public RefObject
{
public:
    struct Command
    {
        std::string name;
        std::string help;
        /** Called on the console's thread. */
        std::function<void(int client, const std::string& arguments)> callback;
    };

    static Console* getInstance();
    ~Console() override;

    /** False when the port can't be opened or the console runs already. */
    bool listenOnTCP(int port);
    /** Takes over a socket that listens. False when the console runs already. */
    bool listenOnFileDescriptor(int socket);
    /** Returns when all clients are gone. */
    void stop();
    /** Enters or replaces a command, before the console starts. */
    void addCommand(const Command& command);
    /** From any thread. A client that has left hears nothing. */
    void reply(int client, std::string_view text);

private:
    struct Worker;

    Console();
    void addGameCommands();
    void changeUserData(int client, const std::string& arguments);
    void serve();
    void welcome();
    bool readFrom(int client);
    bool handleLine(int client, std::string_view line);

    std::map<std::string, Command, std::less<>> m_commands;
    std::unique_ptr<Worker> m_worker;
};
