package server.handlers;

import java.util.Map;
import server.Doc;
import server.Feature;

/** What no attacker can carry away: what every city hides, and what its depot holds. */
public final class Depot extends Feature
{
    private static final int DEPOT = 404000;
    private static final int MORE_ROOM = 72;
    private static final int GROWTH = 38; // likewise an effect, in percent
    private static final Map<String, String> FIGURES =
        Map.of("safeWood", "para1", "safeStone", "para2", "safeIron", "para3", "safeFood", "para4");

    private Doc hidden = new Doc(); // without a depot

    @Override
    protected void register()
    {
        onNewPlayer(() -> hidden = player().doc("resource").copy());
        onLogIn(data -> data.doc("resource").setAll(safeAmounts()));
        onChange(() -> player().doc("resource").setAll(safeAmounts()));
        FIGURES.keySet().forEach(safe -> tells("resource." + safe, "push.city.refresh"));
    }

    private Doc safeAmounts()
    {
        Buildings buildings = feature(Buildings.class);
        boolean isBuilt = buildings.levelOf(DEPOT) > 0;
        Doc amounts = new Doc();
        FIGURES.forEach((safe, figure) -> {
            double held = isBuilt ? (buildings.sumOf(DEPOT, figure) + effect(MORE_ROOM)) * (1 + effect(GROWTH) / 100) : 0;
            amounts.set(safe, hidden.number(safe) + (long) held);
        });
        return amounts;
    }
}
