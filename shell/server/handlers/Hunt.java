package server.handlers;

import java.util.List;
import server.Doc;
import server.Feature;

/** Leads the player to the nearest wild monster of a level that none of his armies hunts already. */
public final class Hunt extends Feature
{
    private static final int REACH = 130; // tiles from his city

    @Override
    protected void register()
    {
        on("find.nextlv.monster", this::findMonster);
    }

    private Doc findMonster(Doc params)
    {
        int city = city();
        for (int distance = 1; distance <= REACH; distance++)
        {
            // The outline of a square: all of its first and last column, and the ends of the others
            for (int x = -distance; x <= distance; x++)
            {
                for (int y = -distance; y <= distance; y += Math.abs(x) == distance ? 1 : 2 * distance)
                {
                    int index = WorldMap.indexOf(WorldMap.xOf(city) + x, WorldMap.yOf(city) + y);
                    if (index != 0 && isMonster(feature(WorldMap.class).tile(index), params.integer("level")) &&
                        feature(Marches.class).membersAt(index).isEmpty())
                    {
                        return Doc.of("monsters", List.of(Doc.of("id", index)));
                    }
                }
            }
        }
        return Doc.of("monsters", List.of());
    }

    private boolean isMonster(Doc thing, int level)
    {
        return thing.integer("t") == WorldMap.MONSTER && row(thing.text("t1")).integer("level") == level;
    }
}
