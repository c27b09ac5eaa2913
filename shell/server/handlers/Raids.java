package server.handlers;

import java.util.List;
import java.util.Random;
import server.Doc;
import server.Feature;
import server.Goods;
import server.Troops;

/** Monsters come for the city, and nothing is lost to them. Whose soldiers are at home in time takes their loot. */
public final class Raids extends Feature
{
    private static final int RAID = 9; // as a march, and to the watch tower
    private static final String LOOK = "9430"; // the row that says how they march
    private static final int REACH = 20; // tiles
    private static final double WEAKEST = 0.5; // of the soldiers at home when they set out
    private static final double STRONGEST = 0.9;
    private static final int HEALTH = 100;
    private static final int FOOD_BY_LEVEL = 500;
    private static final int EXP_BY_LEVEL = 10;

    private final Random chance = new Random(1); // the same strengths in every run

    @Override
    protected void register()
    {
        happens("raid", params -> send());
        feature(Stories.class).threat("raid", Stories.Threat.RAID);
    }

    private void send()
    {
        OthersMarches marches = feature(OthersMarches.class);
        Doc monster = rows("city_monster").get(0);
        long power = (long) (atHome().sum("power") * chance.nextDouble(WEAKEST, STRONGEST));
        require(power > 0);
        Doc lair = found(feature(WorldMap.class).near(WorldMap.MONSTER, REACH).stream().findFirst().orElse(null));
        Doc look = Doc.of("o", text(OthersMarches.MONSTERS), "ouid", LOOK);
        Doc march =
            marches.send(RAID, lair, marches.ownCity(), Stories.NOTICE, look, raid -> arrive(raid, monster, power));
        marches.announce(march, Doc.of("type", RAID, "uid", monster.text("id"), "monsterLevel", monster.integer("level"),
                                       "zombieTotalPower", power, "pic", "tile_pop_icon21"));
    }

    private Troops atHome()
    {
        return feature(Battles.class).homeGuard().troops();
    }

    private void arrive(Doc march, Doc monster, long power)
    {
        Troops defenders = atHome();
        double wound = defenders.sum("power") / power;
        boolean isBeaten = wound >= 1;
        int level = monster.integer("level");
        long exp = isBeaten ? EXP_BY_LEVEL * level : 0;
        grant(Goods.of(Goods.EXP, exp));
        Doc own = Doc.of("total", defenders.count(), "survived", defenders.count(), "exp", exp);
        Doc other = Doc.of("id", monster.text("id"), "mmhp", HEALTH,
                           "mchp", isBeaten ? 0 : Math.max(1, (long) (HEALTH * (1 - wound))));
        feature(Mails.class).deliver(Doc.of("type", Mails.HUNT, "xy", march.integer("sp"), "att", own, "def", other,
                                            "rateReward", isBeaten ? takeLoot(monster) : List.of()));
        if (isBeaten)
        {
            feature(OthersMarches.class).end(march, "push.world.march.fail", new Doc());
        }
        else
        {
            feature(OthersMarches.class).sendHome(march);
        }
    }

    /** The battle isn't the player's own march, whose result would bring him the goods. */
    private List<Doc> takeLoot(Doc monster)
    {
        Goods items = List.of(monster.text("reward").split(",")).stream()
                          .map(id -> Goods.item(Integer.parseInt(id), 1)).reduce(Goods.NONE, Goods::and);
        List<Doc> loot = grant(items.and(Goods.of(Goods.FOOD, FOOD_BY_LEVEL * monster.number("level"))));
        items.parts().forEach(part -> push("push.item.add", item(part.id()).pick("itemId", "count", "uuid")));
        push("push.city.refresh", resources());
        return loot;
    }
}
