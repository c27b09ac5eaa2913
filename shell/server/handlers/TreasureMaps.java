package server.handlers;

import java.util.ArrayList;
import java.util.HashMap;
import java.util.List;
import java.util.Map;
import server.Doc;
import server.Feature;
import server.Goods;

/** Each treasure map in the bag gets its dig site when it is first read, and is used up by the troops that dig there. */
public final class TreasureMaps extends Feature
{
    private static final int FIRST_ITEM = 200042;
    private static final int LAST_ITEM = 200046;
    private static final int REACH = 30;     // tiles from the city
    private static final int DIG_TIME = 300; // seconds for each star
    private static final long RESOURCES = 5000; // in the treasure, for each star
    private static final long GOLD = 10;
    private static final String TITLE = "111504";
    private static final String CONTENTS = "107504";

    private final Map<String, Integer> destroyed = new HashMap<>(); // their items, by their names

    @Override
    protected void register()
    {
        on("treasuremap.get", this::read);
        on("treasuremap.destroy", this::destroy);
    }

    /** Tells only the new ones: the game adds them to those that it has. */
    private Doc read(Doc params)
    {
        int itemId = params.integer("itemid");
        require(itemId >= FIRST_ITEM && itemId <= LAST_ITEM);
        List<Doc> all = player().list("treasureMap");
        long known = all.stream().filter(map -> map.integer("treasureId") == itemId).count();

        List<Doc> added = new ArrayList<>();
        for (long i = known; i < item(itemId).number("count"); i++)
        {
            added.add(newTreasure(itemId));
        }
        all.addAll(added);
        return Doc.of("treasureMap", added);
    }

    private Doc newTreasure(int itemId)
    {
        int colour = row(itemId).integer("color");
        return Doc.of("uuid", newUuid("treasure"), "treasureId", itemId, "colour", colour, "state", 0)
            .set("currentOwner", uid())
            .set("originalOwner", uid())
            .set("targetId", feature(CityMoves.class).placeNearCity(REACH))
            .set("time", DIG_TIME * colour);
    }

    /** What the march there is told, which has come to some site; else empty. */
    Doc beginDig(int point)
    {
        Doc map = player().find("treasureMap", "targetId", point);
        if (map == null || item(map.integer("treasureId")).number("count") == 0)
        {
            return new Doc();
        }
        feature(Items.class).spend(map.integer("treasureId"), 1);
        player().list("treasureMap").remove(map);
        long time = map.number("time");
        return Doc.of("treasureuuid", map.text("uuid"), "useitem", map.integer("treasureId"), "color", map.integer("colour"),
                      "time", time, "finishtime", now() + time * 1000);
    }

    void endDig(int stars)
    {
        Goods treasure = Goods.of(Goods.WOOD, RESOURCES * stars).and(Goods.of(Goods.FOOD, RESOURCES * stars)).and(Goods.gold(GOLD * stars));
        feature(Mails.class).deliver(Doc.of("type", Mails.PLAIN, "itemIdFlag", 1, "title", TITLE, "contents", CONTENTS,
                                            "rewardId", treasure.text()));
    }

    private Doc destroy(Doc params)
    {
        String uuid = params.text("treasureuuid");
        if (!destroyed.containsKey(uuid))
        {
            Doc map = found(player().find("treasureMap", "uuid", uuid));
            pay(Goods.item(map.integer("treasureId"), 1));
            player().list("treasureMap").remove(map);
            destroyed.put(uuid, map.integer("treasureId"));
        }
        return item(destroyed.get(uuid)).pick("uuid", "itemId", "count").set("treasureuuid", uuid);
    }
}
