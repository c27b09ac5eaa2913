package server.handlers;

import java.time.Duration;
import java.util.List;
import java.util.stream.Stream;
import server.Doc;
import server.Feature;
import server.Goods;
import server.Json;

/** Opening the city's zones, and its further drill grounds. */
public final class Zones extends Feature
{
    private static final int FREE_DRILL_GROUNDS = 55; // the effect of the legions' researches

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
        return Stream.of(player().doc("user").text("openedPos").split(","))
            .filter(zone -> !zone.isEmpty() && row(zone).has("function"))
            .map(zone -> Doc.of("name", row(zone).text("function")))
            .toList();
    }

    private Doc openZone(Doc params)
    {
        String zone = params.text("pos");
        Doc user = player().doc("user");
        String opened = user.text("openedPos");
        require(!List.of(opened.split(",")).contains(zone));

        Goods cost = Goods.resourcesOf(row(zone)).and(Goods.gold(row(zone).number("gold")));
        pay(params.integer("gold") == 1 ? withGoldForLack(cost) : cost);
        user.set("openedPos", opened.isEmpty() ? zone : opened + "," + zone);
        if (row(zone).has("function"))
        {
            after(Duration.ZERO, () -> push("push.open.function", Doc.of("open_function", row(zone).text("function"))));
        }
        Doc reply = resources().set("gold", gold());
        if (row(zone).has("egg"))
        {
            reply.set("dragonEggFetchTime", feature(Dragons.class).layEgg(Duration.ofSeconds(row(zone).number("egg"))));
        }
        return reply.set("award", grant(Goods.parse(data("zones").text("found"))));
    }

    private Doc unlockDrillGround(Doc params)
    {
        Doc ground = feature(Buildings.class).byUuid(params.text("uuid"));
        require(ground.integer("lockState") == 0);

        Doc user = player().doc("user");
        if (user.number("freeDrillGroundsUsed") < effect(FREE_DRILL_GROUNDS))
        {
            user.add("freeDrillGroundsUsed", 1);
        }
        else
        {
            pay(Goods.gold(row("drill_ground_" + ground.text("pos")).number("gold")));
        }
        ground.set("lockState", 1);
        player().doc("playerInfo").add("buildingPower", feature(Buildings.class).powerOf(ground));
        return Doc.of("lockState", 1, "buildinguuid", ground.text("uuid"), "building", ground, "gold", gold());
    }
}
