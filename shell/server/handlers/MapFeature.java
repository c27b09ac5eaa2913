package server.handlers;

import server.Feature;

/** A feature that acts on the map of the player's kingdom. */
abstract class MapFeature extends Feature
{
    protected final WorldMap map()
    {
        return feature(WorldMap.class);
    }

    /** The player's. */
    protected final int kingdom()
    {
        return user().integer("serverId");
    }
}
