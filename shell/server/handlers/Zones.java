package server.handlers;

import java.time.Duration;
import java.util.List;
import java.util.Map;
import java.util.stream.Stream;
import server.Doc;
import server.Feature;
import server.Goods;
import server.Json;

/** Opening the city's zones, and its further drill grounds. */
public final class Zones extends Feature
{
    /** By the place of a drill ground; those before open with any. */
    private static final Map<Integer, Integer> CASTLE_LEVELS = Map.of(23, 10, 24, 15, 25, 20);
    private static final String NEEDS_BUILDINGS = "102196";

    @Override
    protected void register()
    {
        on("tile.open", this::openZone);
        on("build.set_lock_state", this::unlockDrillGround);
        onLogIn(data -> data.set("function_switch", Json.write(openFunctions())));
    }

    /** What the open zones let the player do. The game reads the list as a text. */
    private List<Doc> openFunctions()
    {
        return Stream.of(user().text("openedPos").split(","))
            .filter(zone -> !zone.isEmpty() && row(zone).has("function"))
            .map(zone -> Doc.of("name", row(zone).text("function")))
            .toList();
    }

    /** Who asks again has missed that it is open, and whether an egg lay there. */
    private Doc openZone(Doc params)
    {
        Doc zone = row(params.text("pos"));
        boolean isOpen = List.of(user().text("openedPos").split(",")).contains(zone.text("id"));
        Doc found = isOpen ? new Doc() : Doc.of("award", open(zone, params.integer("gold") == 1));
        Doc reply = found.setAll(resources()).set("gold", gold());
        return zone.has("egg") ? reply.setAll(user().pick("dragonEggFetchTime")) : reply;
    }

    private List<Doc> open(Doc zone, boolean withGold)
    {
        Goods cost = Goods.resourcesOf(zone).and(Goods.gold(zone.number("gold")));
        pay(withGold ? withGoldForLack(cost) : cost);
        Doc user = user();
        user.set("openedPos", user.text("openedPos").isEmpty() ? zone.text("id") : user.text("openedPos") + "," + zone.text("id"));
        if (zone.has("function"))
        {
            after(Duration.ZERO, () -> push("push.open.function", Doc.of("open_function", zone.text("function"))));
        }
        if (zone.has("egg"))
        {
            feature(Dragons.class).layEgg(Duration.ofSeconds(zone.number("egg")));
        }
        return grant(Goods.parse(data("city").text("foundInZone")));
    }

    private Doc unlockDrillGround(Doc params)
    {
        Doc ground = feature(Buildings.class).byUuid(params.text("uuid"));
        if (ground.integer("lockState") == 0)
        {
            unlock(ground);
        }
        return Doc.of("lockState", 1, "buildinguuid", ground.text("uuid"), "building", ground, "gold", gold());
    }

    private void unlock(Doc ground)
    {
        require(castleLevel() >= CASTLE_LEVELS.getOrDefault(ground.integer("pos"), 1), NEEDS_BUILDINGS);
        pay(Goods.gold(row("drill_ground_" + ground.text("pos")).number("gold")));
        ground.set("lockState", 1);
        player().doc("playerInfo").add("buildingPower", feature(Buildings.class).powerOf(ground));
    }
}
