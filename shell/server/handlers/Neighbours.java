package server.handlers;

import java.time.Duration;
import java.util.List;
import server.Doc;

/**
 * The cities round the player's are inhabited: they send each other carts, fetch what they need from fields and monsters,
 * and now and then one of them moves.
 */
public final class Neighbours extends MapFeature
{
    private static final int TRADE = 3; // as a march
    private static final int REACH = 15; // tiles
    private static final Duration CART_PAUSE = Duration.ofMinutes(3);
    private static final Duration CART_WAY = Duration.ofMinutes(2);

    private static final int OUT_AT_ONCE = 3;
    private static final Duration OUTING_PAUSE = Duration.ofSeconds(20);
    private static final Duration SHORTEST_OUTING = Duration.ofSeconds(60);
    private static final int SECONDS_A_TILE = 12;

    private static final Duration MOVE_PAUSE = Duration.ofMinutes(25);
    private static final int MOVE_REACH = 10; // tiles from the player

    private int sent;
    private int outings;
    private int moves;

    @Override
    protected void register()
    {
        happens("cart", params -> sendCart());
        happens("outing", params -> goOut());
        happens("move", params -> move());
        Stories stories = feature(Stories.class);
        stories.pastime("cart", CART_PAUSE);
        stories.pastime("outing", OUTING_PAUSE);
        stories.pastime("move", MOVE_PAUSE);
    }

    private OthersMarches marches()
    {
        return feature(OthersMarches.class);
    }

    private Doc nextCity()
    {
        List<Doc> cities = map().near(WorldMap.CITY, REACH);
        require(cities.size() > 1);
        return cities.get(sent++ % cities.size());
    }

    private void sendCart()
    {
        marches().send(TRADE, nextCity(), nextCity(), CART_WAY, new Doc(), marches()::sendHome);
    }

    private void goOut()
    {
        require(marches().countOnWay() < OUT_AT_ONCE);
        Doc lord = nextCity();
        int type = outings++ % 2 == 0 ? WorldMap.FIELD : WorldMap.MONSTER;
        Doc target =
            found(feature(Foragers.class).spare(type).stream().filter(this::isLeftAlone).findFirst().orElse(null));
        Duration way = Duration.ofSeconds((long) (distance(lord, target) * SECONDS_A_TILE));
        feature(Foragers.class).send(lord, target, way.compareTo(SHORTEST_OUTING) < 0 ? SHORTEST_OUTING : way);
    }

    /** No march leads there or comes from there, and no rally gathers against it. */
    private boolean isLeftAlone(Doc place)
    {
        int index = place.integer("i");
        return !marches().touch(index) && !feature(Marches.class).touch(index) && !feature(Rallies.class).isTarget(index);
    }

    private static double distance(Doc city, Doc target)
    {
        int from = city.integer("i");
        int to = target.integer("i");
        return Math.hypot(WorldMap.xOf(from) - WorldMap.xOf(to), WorldMap.yOf(from) - WorldMap.yOf(to));
    }

    /** Somebody whom nobody will look for where he has been. */
    private void move()
    {
        require(marches().expected().isEmpty() && !feature(ServerWars.class).isAway());
        List<Doc> free = marches().enemies().stream()
            .filter(city -> isLeftAlone(city) && !feature(Attacks.class).isAvenger(city))
            .toList();
        require(!free.isEmpty());
        Doc city = free.get(moves++ % free.size());
        int place = feature(CityMoves.class).placeNear(city(), MOVE_REACH);
        map().moveCity(city, place);
        Doc told = Doc.of("o", city.text("o"), "serverId", kingdom());
        push("push.world.mv", told.copy().setAll(Doc.of("i", city.integer("i"), "t", WorldMap.EMPTY)));
        push("push.world.mv", told.copy().setAll(Doc.of("i", place, "t", WorldMap.CITY, "l", city.integer("l"),
                                                        "time", city.number("pt") * 1000, "flag", city.integer("flag"))));
    }
}
