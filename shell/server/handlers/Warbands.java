package server.handlers;

import java.time.Duration;
import java.util.ArrayList;
import java.util.List;
import java.util.function.BiConsumer;
import java.util.function.Consumer;
import java.util.stream.Stream;
import server.Doc;
import server.Feature;
import server.Goods;
import server.Troops;

/** What a neighbour leads against a city: his army, or a rally of his alliance, whose first army is his. */
public final class Warbands extends Feature
{
    // As marches, and to the watch tower
    static final int ARMY = 0;
    static final int RALLY = 4;

    private static final List<String> KINDS = List.of("107001", "107101", "107201", "107301");
    private static final String OF_SOLDIERS = "229991"; // a tab of the researches
    private static final int RIVALS = 4; // neighbours who come in turn
    private static final int FOLLOWERS = 2; // in a rally

    private int rivals;

    @Override
    protected void register()
    {
    }

    private OthersMarches marches()
    {
        return feature(OthersMarches.class);
    }

    /** Another neighbour each time; refuses when none is free to attack. */
    Doc nextRival(boolean forRally)
    {
        List<Doc> free = marches().enemies().stream()
            .filter(city -> city.number("pt") * 1000 <= now()) // who has a shield attacks nobody
            .filter(city -> !forRally || !city.text("ai").isEmpty())
            .limit(RIVALS).toList();
        require(!free.isEmpty());
        return free.get(rivals++ % free.size());
    }

    /**
     * The map, the war list and, if it is the player's city, his watch tower see them come. An army sets out at once, a
     * rally has gathered by then. On arrival the story fights, and ends with finish().
     */
    void send(int method, Doc lord, Doc city, double power, Duration gathering, Duration way,
              BiConsumer<Doc, List<Battles.Army>> arrive)
    {
        List<Doc> lords = method == RALLY ? rallied(lord) : List.of(Battles.lordOf(lord));
        List<Battles.Army> armies =
            lords.stream().map(each -> new Battles.Army(each, raise(power / lords.size()))).toList();
        Doc look = Doc.of("army", together(armies).byClass(false));
        Consumer<Doc> reach = arrived ->
        {
            feature(TerritoryDetails.class).shootAt(arrived, armies);
            arrive.accept(arrived, armies);
        };
        Doc march = method == RALLY
            ? marches().gather(method, lord, city, gathering, way, look, reach)
            : marches().send(method, lord, city, way, look, reach);
        if (city.integer("i") == marches().ownCity().integer("i"))
        {
            List<Doc> all = armies.stream().map(Warbands::describe).toList();
            marches().announce(march, all.get(0).pick("level", "totalTroops", "soldiers")
                                          .setAll(Doc.of("type", method, "power", (long) together(armies).sum("power"),
                                                         "team", all.subList(1, all.size())))
                                          .setAll(learningOf(all.get(0).integer("level"))));
        }
        feature(Rallies.class).tellOfEnemy(march, lord, method == RALLY ? armies : List.of());
    }

    /** Those who are left go home, and the map shows the battle. A fallen city burns until then. */
    void finish(Doc march, List<Battles.Army> armies, Battles.Defence battle, long fire)
    {
        Troops troops = together(armies);
        Doc result = marches().turn(march.set("army", troops.byClass(false))).copy().setAll(battle.told());
        push(battle.held() ? "push.world.march.fail" : "push.world.march.win",
             result.set("army", troops.byClass(true)).set("ft", fire));
    }

    /** Its news and its bulletin have what has happened to a member's city. */
    void tellAlliance(Doc lord, Doc city, boolean held, Goods loot)
    {
        if (isMember())
        {
            feature(Rallies.class).reportDefence(lord, city.text("o"), held, loot);
            int place = city.integer("i");
            feature(Alliances.class).report(Alliances.CITY_ATTACKED, city.text("uid"), city.text("o"), WorldMap.xOf(place),
                                            WorldMap.yOf(place), lord.text("asn"), lord.text("o"));
        }
    }

    /** With some of his alliance. */
    private List<Doc> rallied(Doc leader)
    {
        Stream<Doc> friends = feature(Alliances.class).others()
            .filter(one -> !leader.text("ai").isEmpty() && one.text("allianceId").equals(leader.text("ai")))
            .filter(one -> !one.text("uid").equals(leader.text("uid")))
            .limit(FOLLOWERS)
            .map(one -> one.pick("uid", "name", "pic", "abbr", "pointId")
                            .setAll(Doc.of("alliance", one.text("abbr"), "lv", one.integer("mainCityLv"))));
        List<Doc> lords = new ArrayList<>(List.of(Battles.lordOf(leader)));
        friends.forEach(lords::add);
        return lords;
    }

    /** No stronger than that. */
    private Troops raise(double power)
    {
        Troops troops = new Troops();
        for (String id : KINDS)
        {
            troops.add(row(id), Math.max(1, (long) (power / KINDS.size() / row(id).real("power"))));
        }
        return troops;
    }

    private static Troops together(List<Battles.Army> armies)
    {
        return Troops.together(armies.stream().map(Battles.Army::troops).toList());
    }

    /** What a high watch tower reads of a lord of that level: his soldiers' research, and his skills. */
    private Doc learningOf(int level)
    {
        List<Doc> science = rows("science").stream()
            .filter(row -> row.text("tab").equals(OF_SOLDIERS) && row.integer("academy") <= level)
            .map(row -> Doc.of("id", row.integer("id"), "level", Math.min(level - row.integer("academy") + 1, row.integer("max_lv"))))
            .toList();
        return Doc.of("science", science, "ability", rows("sk").stream().limit(1 + level / 5).map(row -> row.pick("id")).toList());
    }

    /** As the watch tower lists them. */
    private static Doc describe(Battles.Army army)
    {
        return army.lord().pick("name", "abbr", "pic")
            .setAll(Doc.of("level", army.lord().integer("lv"), "totalTroops", army.troops().count(),
                           "soldiers", army.troops().byKind("armyId", "count")));
    }
}
