package server.handlers;

import java.util.List;
import java.util.Random;
import server.Doc;
import server.Feature;
import server.Goods;

/** Where the player's city stands: moving it, also into another kingdom, and building it anew. */
public final class CityMoves extends Feature
{
    private static final int SIDE = WorldMap.SIDE;
    private static final int CENTRE = WorldMap.CENTRE;
    private static final int NEWCOMERS_CASTLE = 5; // at most

    private static final int RANDOM_MOVE = 200001;
    private static final int MOVE = 200002;
    private static final int FREE_MOVE = 200005;
    private static final int ALLIANCE_MOVE = 200008;

    private final Random chance = new Random(1); // the same places in every run

    @Override
    protected void register()
    {
        on("world.mv", this::moveWithItem);
        on("world.mv.gold", this::moveForGold);
        on("cross.world.mv", this::moveAbroad);
        on("world.user.rcr", params -> rebuild());
    }

    /** A tile up to that far from the player's city along each axis, where a city could stand. */
    public int placeNearCity(int reach)
    {
        return placeNear(city(), reach);
    }

    /** The same for any tile; farther away where all is taken. */
    int placeNear(int city, int reach)
    {
        int tries = 0;
        int x = city == 0 ? CENTRE : (city - 1) % SIDE;
        int y = city == 0 ? CENTRE : (city - 1) / SIDE;
        int place;
        do
        {
            int farthest = reach + tries++ / 200;
            place = 1 + near(x, farthest) + near(y, farthest) * SIDE;
        } while (!hasRoom(place) || isBesideOwn(place));
        return place;
    }

    private int near(int coordinate, int reach)
    {
        return Math.floorMod(coordinate - reach + chance.nextInt(2 * reach + 1), SIDE);
    }

    private boolean hasRoom(int index)
    {
        return index != city() && feature(WorldMap.class).hasRoomForCity(index);
    }

    /** The game has the city moved only onto land that is free already. */
    private boolean isBesideOwn(int place)
    {
        int city = city();
        return city != 0 && Math.abs(WorldMap.xOf(city) - WorldMap.xOf(place)) <= 1 &&
            Math.abs(WorldMap.yOf(city) - WorldMap.yOf(place)) <= 1;
    }

    private int targetOf(Doc params)
    {
        int target = params.integer("point") == 0 ? placeNearCity(CENTRE) : params.integer("point");
        require(hasRoom(target));
        return target;
    }

    /** The item that the game will count down: the reply does not name it. */
    private int itemFor(Doc params)
    {
        if (params.has("alMove"))
        {
            return ALLIANCE_MOVE;
        }
        if (params.integer("point") == 0)
        {
            return RANDOM_MOVE;
        }
        return item(FREE_MOVE).number("count") > 0 ? FREE_MOVE : MOVE;
    }

    private Doc moveWithItem(Doc params)
    {
        int target = targetOf(params);
        feature(Items.class).spend(itemFor(params), 1);
        feature(Mails.class).answer(params.text("mailId")); // the move accepts an invitation
        return move(target);
    }

    private Doc moveForGold(Doc params)
    {
        int target = targetOf(params);
        pay(Goods.gold(row(params.integer("point") == 0 ? RANDOM_MOVE : MOVE).number("price")));
        return move(target).set("remainGold", gold());
    }

    /** For newcomers. The log-in that follows finds the city over there, without its alliance and its surplus. */
    private Doc moveAbroad(Doc params)
    {
        Doc user = user();
        int kingdom = params.integer("serverId");
        require(castleLevel() <= NEWCOMERS_CASTLE && !feature(ServerWars.class).isAway());
        require(kingdom >= 1 && kingdom <= user.integer("serverMax") && kingdom != user.integer("serverId"));
        feature(Items.class).spend(itemFor(params), 1);
        feature(Marches.class).bringHome();
        if (isMember())
        {
            feature(Alliances.class).leave();
        }
        for (String resource : List.of("food", "wood"))
        {
            Doc stock = player().doc("resource");
            stock.set(resource, Math.min(stock.number(resource), config("account").number("k6")));
        }
        user.set("serverId", kingdom);
        int target = params.integer("point");
        settle(hasRoom(target) ? target : placeNear(target, 1));
        return Doc.of("uid", user.text("uid"), "serverInfo", feature(ServerWars.class).gateOf(kingdom));
    }

    private Doc move(int target)
    {
        String owner = user().text("name");
        push("push.world.mv", Doc.of("i", city(), "t", 0, "o", owner));
        settle(target);
        int level = castleLevel();
        push("push.world.mv", Doc.of("i", target, "t", 1, "o", owner, "l", level)
                                  .set("time", feature(Statuses.class).shieldEnd())
                                  .setAll(user().pick("flag")));
        return Doc.of("point", target);
    }

    /** It stands nowhere until the player has it built anew. */
    void ruin()
    {
        player().doc("world").set("point", 0).set("ft", 0);
        push("push.world.user.crash", new Doc());
    }

    private int placeFarFromThrone()
    {
        int place;
        do
        {
            place = placeNearCity(CENTRE);
        } while (WorldMap.isInCentreZone(place));
        return place;
    }

    /** Who has missed the reply asks again: his city stands already. */
    private Doc rebuild()
    {
        Doc world = player().doc("world");
        return (world.integer("point") == 0 ? settle(placeFarFromThrone()) : world).pick("point", "cityDefValue", "lastCityDefTime");
    }

    private Doc settle(int index)
    {
        long defence = feature(Wall.class).fullDefence();
        Doc world = player().doc("world").setAll(
            Doc.of("point", index, "gridType", WorldMap.isInCentreZone(index) ? 0 : 2, "cityDefValue", defence, "ft", 0,
                   "lastCityDefTime", 0));
        feature(Marches.class).followCity();
        return world;
    }
}
