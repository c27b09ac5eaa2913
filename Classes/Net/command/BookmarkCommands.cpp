/*
 * Fetches, adds and removes the player's bookmarks on the world map. The list lives in
 * WorldController's favoriteInfo, which adding and removing keep in step once the server has
 * agreed. handleRecieve() returns false for a reply that is not this command's and true once it is
 * dealt with, be it a success or a refusal.
 */
#include "Net/command/BookmarkCommands.h"

#include "Ext/Everyday.h"
#include "controller/WorldController.h"
#include "model/GlobalData.h"
#include "scene/world/WorldMapView.h"
#include "view/popup/hud/UIComponent.h"

WorldGetFavoriteCommand::WorldGetFavoriteCommand() : CommandBase("world.favo.get")
{
    putParam("server", player().currentServerId);
}

bool WorldGetFavoriteCommand::handleRecieve(ValueDict* reply)
{
    if (!checkCmd(reply))
        return false;
    ValueDict* params = paramsOf(reply);
    // An error wins over a list. A reply with neither is not taken and calls no callback.
    if (params->has("errorCode"))
        callFail(NetResult::createWithFail(params));
    else if (params->has("favo"))
        callSuccess(NetResult::createWithSuccess(params->get("favo")));
    else
        return false;
    return true;
}

WorldAddFavoriteCommand::WorldAddFavoriteCommand(const std::string& name, unsigned index, unsigned type,
                                                 int server)
    : TileCommand("world.favo.add", index), m_name(name), m_type(static_cast<int>(type)), m_server(server)
{
    putParam("name", name);
    putParam("type", m_type);
    putParam("server", server);
}

bool WorldAddFavoriteCommand::handleRecieve(ValueDict* reply)
{
    ValueDict* params = paramsForTile(reply);
    if (!params)
        return false;
    if (failQuietly(params))
        return true;

    // The bookmark is built from what was asked; only the creation time is read from the reply.
    // The server and the time are stored as text, the point and the type as numbers.
    ValueDict* bookmark = ValueDict::create();
    bookmark->set("point", static_cast<int>(getIndex()));
    bookmark->set("name", m_name);
    bookmark->set("type", m_type);
    bookmark->set("server", std::to_string(m_server));
    bookmark->set("createTime", std::to_string(params->getInt("createTime")));
    WorldController* world = WorldController::getInstance();
    // With the map open, its view takes the bookmark; otherwise it goes straight into the list.
    if (WorldMapView* view = WorldMapView::instance())
    {
        world->initFavoriteInfo(); // an empty list may be one that has never come
        view->onAddFavoriteCallback(bookmark);
    }
    else if (!world->favoriteInfo.empty()) // only an empty list is asked for again
        world->storeFavorite(bookmark, true);
    hint("108871");
    UIComponent::getInstance()->setFavoriteIconVisible(true);
    return true;
}

WorldDelFavoriteCommand::WorldDelFavoriteCommand(unsigned index, int server)
    : TileCommand("world.favo.del", index), m_server(server)
{
    putParam("server", server);
}

bool WorldDelFavoriteCommand::handleRecieve(ValueDict* reply)
{
    ValueDict* params = paramsForTile(reply);
    if (!params)
        return false;
    if (failQuietly(params))
        return true;
    // The key joins tile and server, so a bookmark on the same tile of another server stays. It is
    // erased before the callback, which then sees the shorter list; a key that is not there does
    // no harm.
    WorldController::getInstance()->favoriteInfo.erase(WorldController::getFavoriteKey(getIndex(), m_server));
    callSuccess(NetResult::createWithSuccess(reply));
    return true;
}
