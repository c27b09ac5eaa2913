#pragma once

#include "Net/command/TileCommand.h"

/** The player's bookmarks; the success callback gets their list. */
class WorldGetFavoriteCommand : public CommandBase
{
public:
    WorldGetFavoriteCommand();
    bool handleRecieve(ValueDict* reply) override;
};

/** Adds a bookmark, or replaces that of its tile. The type is a `FavoriteType`. */
class WorldAddFavoriteCommand : public TileCommand
{
public:
    WorldAddFavoriteCommand(const std::string& name, unsigned index, unsigned type, int server);
    bool handleRecieve(ValueDict* reply) override;

private:
    std::string m_name;
    int m_type;
    int m_server;
};

class WorldDelFavoriteCommand : public TileCommand
{
public:
    WorldDelFavoriteCommand(unsigned index, int server);
    bool handleRecieve(ValueDict* reply) override;

private:
    int m_server;
};
