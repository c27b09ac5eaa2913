/*
 * Keeps the player's bookmarks in favoriteInfo and tells whether a tile is among them.
 * initFavoriteInfo sends the request; its callback passes the reply's records to storeFavorite and
 * then posts favoriteAdded. Storing and looking up both go through getFavoriteKey, so one tile of
 * one kingdom has one entry.
 */
#include "controller/WorldController.h"

#include "Ext/CCSafeNotificationCenter.h"
#include "Net/command/BookmarkCommands.h"
#include "engine/action/CallActions.h"

// The player's bookmarks, which the server keeps.

double WorldController::getFavoriteKey(int index, int server)
{
    // Index 5 in kingdom 3 gives 30000005. Indexes must stay below this factor, or two kingdoms
    // would share keys; as a double it also keeps the product from overflowing an int.
    constexpr double keysOfAKingdom = 10000000;
    return index + server * keysOfAKingdom;
}

void WorldController::initFavoriteInfo()
{
    // Being empty stands for not loaded, so a player without bookmarks asks again at each call.
    if (!favoriteInfo.empty())
        return;
    auto* command = new WorldGetFavoriteCommand;
    command->setCallback(ObjectCallback::create(this, &WorldController::onFavoriteInfoCallback));
    command->sendAndRelease();
}

void WorldController::onFavoriteInfoCallback(RefObject* object)
{
    auto* result = dynamic_cast<NetResult*>(object);
    if (!result || result->getErrorCode() != NetResult::success)
        return;
    const auto* list = dynamic_cast<ValueArray*>(result->getData());
    if (!list)
        return;
    for (const ValueDict* data : recordsOf(list))
    {
        // Storing replaces the whole entry, so its isNew mark is looked up first and handed on; a
        // bookmark not known before gets false.
        const auto known = favoriteInfo.find(getFavoriteKey(data->getInt("point"), data->getInt("server")));
        storeFavorite(data, known != favoriteInfo.end() && known->second.isNew);
    }
    post(favoriteAdded);
}

void WorldController::storeFavorite(const ValueDict* data, bool isNew)
{
    const int index = data->getInt("point");
    const int server = data->getInt("server");
    favoriteInfo[getFavoriteKey(index, server)] = {.point = getPointByIndex(index),
                                                   .name = data->getText("name"),
                                                   .type = static_cast<FavoriteType>(data->getInt("type")),
                                                   .isNew = isNew,
                                                   .server = server,
                                                   .createTime = data->getInt("createTime")};
}

bool WorldController::isInFavorite(const WorldCityInfo& tile, int server)
{
    // The main index is the tile with the largest x and y. On a map 1201 wide, main index 2405
    // also covers 2404, 1204 and 1203, which are the three keys tried below.
    const double key = getFavoriteKey(tile.getMainIndex(), server);
    if (favoriteInfo.contains(key))
        return true;
    // A large object may have been marked on any of its tiles.
    return tile.parentCityIndex != -1 &&
           (favoriteInfo.contains(key - 1) || favoriteInfo.contains(key - mapWidth - 1) ||
            favoriteInfo.contains(key - mapWidth));
}
