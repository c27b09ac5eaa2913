#pragma once

#include "kit/Server.h"
#include "kit/ServerData.h"

/**
 * The local server carries a command out as if from another device, and answers {"reply": {...}}. Parameters,
 * even "{}", say that it may change something (`hasPlayedServer`).
 */
inline std::string askServer(const std::string& command, const std::string& params = "")
{
    return Server::tell(
        json(R"({"do": "ask", "cmd": ?, ...})", command, params.empty() ? "" : R"("params": )" + params));
}
