package server.handlers;

import java.time.Duration;
import java.util.ArrayList;
import java.util.List;
import server.Doc;
import server.Feature;
import server.Goods;
import server.Troops;

/**
 * A rally comes for the city of an ally nearby, who asks the others for help. It falls unless enough of the player's
 * soldiers stand in it by then. (From an army the war list leads to no button that sends any.)
 */
public final class AllyDefence extends Feature
{
    private static final String STORY = "allyInNeed";
    private static final int EMBASSY = 402000;
    private static final int MORE_ROOM = 141; // an effect
    private static final int NEIGHBOURHOOD = 12; // tiles
    private static final int NEIGHBOURS = 2; // who are attacked in turn
    private static final Duration PAUSE = Duration.ofMinutes(40);
    private static final Duration NOTICE = Duration.ofMinutes(10); // half of it to gather
    private static final Duration FIRE = Duration.ofMinutes(30);
    private static final double HELP = 0.2; // of the player's soldiers would save the city
    private static final double LACK = 0.8; // of their least power

    private int calls;
    private int words;

    @Override
    protected void register()
    {
        on("al.ref.cnt", params -> {
            Doc city = feature(WorldMap.class).tile(params.integer("point"));
            return Doc.of("forces", text(forcesIn(city)), "max", text(mostIn(city)));
        });
        happens("attackOnAlly", params -> { // for a test: {"seconds": until they arrive}
            attack(params.has("seconds") ? Duration.ofSeconds(params.number("seconds")) : NOTICE);
        });
        happens(STORY, params -> {
            require(feature(Stories.class).leaveTimeFor(NOTICE));
            attack(NOTICE);
            feature(Stories.class).keepFree(NOTICE);
        });
        feature(Stories.class).pastime(STORY, PAUSE);
    }

    // The player's soldiers in others' cities

    private static String text(long number)
    {
        return String.valueOf(number);
    }

    /** Also those on their way there. */
    private long forcesIn(Doc city)
    {
        return helpersIn(city).stream().mapToLong(helper -> helper.number("totalTroops")).sum();
    }

    private List<Doc> helpersIn(Doc city)
    {
        return isOwn(city) ? feature(AllianceManagement.class).reinforcements()
                           : feature(Marches.class).helpersAt(city.integer("i"));
    }

    private boolean isOwn(Doc city)
    {
        return city.integer("i") == city();
    }

    /** An ally's embassy is as high as his castle. */
    private long mostIn(Doc city)
    {
        return isOwn(city) ? feature(Buildings.class).sumOf(EMBASSY, "para3") + (long) effect(MORE_ROOM)
                           : feature(Buildings.class)
                                 .setLevel(Doc.of("itemId", EMBASSY), Math.max(castleIn(city), 1)).number("para3");
    }

    /** Not every member's city stands on the map. */
    private int castleIn(Doc city)
    {
        int place = city.integer("i");
        Doc tile = feature(WorldMap.class).tile(place);
        return tile.integer("t") == WorldMap.CITY || !isMember()
            ? tile.integer("l")
            : feature(Alliances.class).members().stream().filter(ally -> ally.integer("pointId") == place)
                  .mapToInt(ally -> ally.integer("mainCityLv")).findFirst().orElse(0);
    }

    /** For so many soldiers more. */
    long roomIn(Doc city)
    {
        return mostIn(city) - forcesIn(city);
    }

    /** Of an attacked city, as the war list has it. */
    Doc describe(int point)
    {
        Doc city = feature(WorldMap.class).tile(point);
        return Doc.of("reinforce", helpersIn(city), "reinfoceCount", forcesIn(city), "reinforceMax", mostIn(city),
                      "currSoldiers", forcesIn(city), "maxSoldiers", mostIn(city));
    }

    // The attack

    /** Another one each time; null when none lives nearby without a shield. */
    Doc nextAlly()
    {
        List<Doc> allies = feature(WorldMap.class).near(WorldMap.CITY, NEIGHBOURHOOD).stream()
            .filter(feature(OthersMarches.class)::isOfAlly)
            .filter(city -> city.number("pt") * 1000 <= now())
            .limit(NEIGHBOURS).toList();
        return allies.isEmpty() ? null : allies.get(calls++ % allies.size());
    }

    private void attack(Duration notice)
    {
        Doc ally = found(nextAlly());
        Doc lord = feature(Warbands.class).nextRival(true);
        List<Doc> soldiers = player().list("army").stream().filter(kind -> kind.number("free") > 0).toList();
        long share = (long) Math.ceil(soldiers.stream().mapToLong(kind -> kind.number("free")).sum() * HELP);
        long help = Math.min(share, roomIn(ally));
        double leastPower = soldiers.stream().mapToDouble(kind -> row(kind.text("id")).real("power")).min().orElse(0);
        require(help > 0);
        double power = feature(Battles.class).guardOf(ally).power() + help * leastPower * LACK;
        Duration half = notice.dividedBy(2);
        feature(Warbands.class).send(Warbands.RALLY, lord, ally, power, half, half,
                                     (march, enemies) -> arrive(march, enemies, lord));
        say(ally, "pleas", lord.text("o"), text(help));
    }

    private void say(Doc ally, String kind, String... names)
    {
        List<String> lines = data("alliance").texts(kind);
        String line = lines.get(words++ % lines.size());
        for (int i = 0; i < names.length; i++)
        {
            line = line.replace("{" + i + "}", names[i]);
        }
        feature(Chats.class).say(ally.pick("uid", "pic").set("name", ally.text("o")), line);
    }

    private void arrive(Doc march, List<Battles.Army> enemies, Doc lord)
    {
        Doc city = feature(WorldMap.class).tile(march.integer("dp"));
        // Else it is no longer the player's business, or he is in another kingdom.
        if (!feature(OthersMarches.class).isOfAlly(city) || feature(ServerWars.class).isAway())
        {
            feature(OthersMarches.class).sendHome(march);
            return;
        }
        Battles battles = feature(Battles.class);
        List<Battles.Army> defenders = new ArrayList<>(List.of(battles.guardOf(city)));
        Troops help = feature(Marches.class).defendersAt(city.integer("i"));
        boolean hasHelp = help.count() > 0;
        if (hasHelp)
        {
            defenders.add(new Battles.Army(battles.ownLord(), help));
        }
        Battles.Defence battle = battles.defend(enemies, defenders, city, Battles.ON_MARCH);
        long fire = battle.held() ? 0 : now() + FIRE.toMillis();
        if (!battle.held())
        {
            feature(WorldMap.class).put(city.set("ft", fire / 1000));
        }
        feature(Warbands.class).finish(march, enemies, battle, fire);
        feature(Warbands.class).tellAlliance(lord, city, battle.held(), Goods.NONE);
        if (hasHelp)
        {
            feature(Marches.class).tellLosses(city.integer("i"));
            battle.letter().doc("detail").set("reward", List.of());
            feature(Mails.class).deliver(battle.letter());
        }
        if (hasHelp && battle.held())
        {
            say(city, "thanks", user().text("name"));
        }
    }
}
