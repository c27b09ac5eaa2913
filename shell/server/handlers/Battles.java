package server.handlers;

import java.util.ArrayList;
import java.util.List;
import server.Doc;
import server.Feature;
import server.Goods;
import server.Troops;

/** What the player's marches meet at cities and monsters, and the reports of it. The stronger army wins. */
public final class Battles extends Feature
{
    /** `told` goes into the push of the result; `loot` is carried home. */
    record Outcome(boolean won, Doc told, Goods loot)
    {
    }

    private static final int SCOUT_REPORT = 8;
    private static final int CITY_BATTLE = 3;
    private static final List<String> GARRISON = List.of("107000", "107100", "107200");
    private static final int GARRISON_BY_LEVEL = 5; // of each kind, times the square of the castle's level
    private static final int STORE_BY_LEVEL = 500;  // of wood, and of food
    private static final int MONSTER_BY_LEVEL = 40; // soldiers that it is worth, times the square of its level
    private static final int PREY_BY_LEVEL = 500;   // food
    private static final int ATTACK = 301;          // effects, in percent: both strengthen the player's soldiers
    private static final int DEFENCE = 302;
    private static final double LOSER_LOSES = 0.5;
    private static final double WINNER_LOSES = 0.2; // against an equal

    private int beaten; // wild monsters

    @Override
    protected void register()
    {
    }

    /** In a rally the others' power helps. */
    Outcome attack(Troops attackers, Doc city, double help)
    {
        Troops defenders = garrisonOf(city);
        boolean won = fight(attackers, defenders, help);
        long share = won ? Math.min(storeOf(city), (long) feature(Marches.class).loadOf(attackers) / 2) : 0;
        Goods loot = share == 0 ? Goods.NONE : Goods.of(Goods.WOOD, share).and(Goods.of(Goods.FOOD, share));

        Doc user = player().doc("user");
        Doc attacker = user.pick("uid", "name", "pic").set("pointId", player().doc("world").integer("point"));
        Doc report = Doc.of("atkUser", attacker, "defUser", lordOf(city), "warPoint", city.integer("i"),
                            "winner", (won ? user : city).text("uid"), "createTime", now(),
                            "pointType", city.text("t"), "reward", listed(loot));
        report.set("battleType", CITY_BATTLE);
        describeSide(report, "atk", attackers, defenders.lost());
        describeSide(report, "def", defenders, attackers.lost());
        Doc summary = Doc.of("atkName", user.text("name"), "defName", city.text("o"), "win", won ? 0 : 1);
        feature(Mails.class).deliver(Doc.of("type", Mails.BATTLE, "contents", summary, "detail", report));
        return new Outcome(won, numbers(attackers, defenders), loot);
    }

    /** A monster that is not beaten keeps its wounds. What a beaten one leaves is the player's at once. */
    Outcome hunt(Troops hunters, Doc monster, double help)
    {
        int level = row(monster.text("t1")).integer("level");
        double health = monster.real("mchp") / monster.real("mmhp");
        Troops beast = new Troops().add(row(GARRISON.get(0)), (long) Math.ceil(MONSTER_BY_LEVEL * level * level * health));
        double wound = (strengthOf(hunters) + help) / beast.sum("power");
        boolean won = fight(hunters, beast, help);
        long left = won ? 0 : Math.max(1, (long) (monster.number("mchp") * (1 - wound)));
        boolean isWild = monster.integer("t") == WorldMap.MONSTER;
        if (won)
        {
            feature(WorldMap.class).clear(monster.integer("i"));
            Doc lord = player().doc("lord");
            lord.set("pveLevel", Math.max(lord.integer("pveLevel"), isWild ? level : 0)); // the ladder's next one is open
        }
        else
        {
            feature(WorldMap.class).put(monster.set("mchp", left));
        }

        Goods prey = won ? Goods.of(Goods.FOOD, (long) PREY_BY_LEVEL * level).and(itemsOf(monster)) : Goods.NONE;
        List<Doc> gained = grant(prey);
        Doc own = Doc.of("total", hunters.count() + hunters.lost(), "survived", hunters.count(), "exp", 0,
                         "dead", hunters.lost() - hunters.hurt(), "hurt", hunters.hurt(), "powerLost", hunters.powerLost());
        Doc other = Doc.of("id", monster.text("t1"), "mmhp", monster.number("mmhp"), "mchp", left);
        feature(Mails.class).deliver(
            Doc.of("type", Mails.HUNT, "xy", monster.integer("i"), "att", own, "def", other, "rateReward", gained));
        Doc told = numbers(hunters, beast).set("mchp", left).set("rateReward", gained);
        if (isWild)
        {
            told.set("mId", monster.text("t1"));
        }
        return new Outcome(won, told.set("defRemain", won ? 0 : beast.count()), Goods.NONE);
    }

    void reportMiss(Doc monster)
    {
        Doc other = monster.pick("mmhp", "mchp").set("id", monster.text("t1"));
        feature(Mails.class).deliver(Doc.of("type", Mails.HUNT, "xy", monster.integer("i"), "def", other, "stat", 1));
    }

    /** A wild monster leaves one of those that its card shows, each in its turn; a boss leaves them all. */
    private Goods itemsOf(Doc monster)
    {
        List<String> items = List.of(row(monster.text("t1")).text("reward").split(","));
        if (monster.integer("t") == WorldMap.MONSTER)
        {
            items = List.of(items.get(beaten++ % items.size()));
        }
        return items.stream().map(id -> Goods.item(Integer.parseInt(id), 1)).reduce(Goods.NONE, Goods::and);
    }

    void scout(Doc target)
    {
        Doc report = Doc.of("user", lordOf(target), "pointId", target.integer("i"), "pointType", target.text("t"));
        Troops garrison = garrisonOf(target);
        report.set("defence", Doc.of("total", garrison.count(), "about", false, "arms", garrison.byKind("id", "num")));
        if (target.integer("t") == WorldMap.CITY)
        {
            report.set("resource", Doc.of("wood", storeOf(target), "food", storeOf(target)));
        }
        else
        {
            report.doc("user").set("noDef", 1).set("level", target.integer("l")); // nobody's portrait, but the building
        }
        feature(Mails.class).deliver(Doc.of("type", SCOUT_REPORT, "title", target.text("o"), "detail", report));
    }

    /** Goods as reports list them. */
    static List<Doc> listed(Goods goods)
    {
        return goods.parts().stream().map(part -> Doc.of("t", part.type(), "v", part.amount())).toList();
    }

    private double strengthOf(Troops attackers)
    {
        return attackers.sum("power") * (1 + (effect(ATTACK) + effect(DEFENCE)) / 100);
    }

    /** Whether the attackers win; both sides take their losses. */
    private boolean fight(Troops attackers, Troops defenders, double help)
    {
        double attack = strengthOf(attackers) + help;
        double defence = defenders.sum("power");
        boolean won = attack > defence;
        Troops winner = won ? attackers : defenders;
        Troops loser = won ? defenders : attackers;
        winner.lose(WINNER_LOSES * Math.min(attack, defence) / Math.max(attack, defence));
        loser.lose(LOSER_LOSES);
        List<Doc> left = new ArrayList<>();
        for (Troops.Company company : attackers.companies)
        {
            Doc soldiers = feature(Training.class).soldiers(company.kind.text("id"));
            soldiers.add("march", -company.lost);
            left.add(soldiers.pick("id", "free", "march"));
        }
        push("army.info", Doc.of("soldiers", left));
        player().doc("playerInfo").add("armyPower", -attackers.powerLost());
        push("player.info", player().doc("playerInfo").pick("armyPower"));
        feature(Hospital.class).admit(attackers);
        return won;
    }

    // Nobody plays the other cities: what they have follows from their level, and is there again after a battle.

    private Troops garrisonOf(Doc city)
    {
        Troops garrison = new Troops();
        GARRISON.forEach(id -> garrison.add(row(id), GARRISON_BY_LEVEL * city.number("l") * city.number("l")));
        return garrison;
    }

    private static long storeOf(Doc city)
    {
        return city.integer("t") == WorldMap.CITY ? STORE_BY_LEVEL * city.number("l") : 0;
    }

    private static Doc lordOf(Doc tile)
    {
        return tile.pick("uid", "pic")
            .setAll(Doc.of("name", tile.text("o"), "alliance", tile.text("asn"), "abbr", tile.text("asn"),
                           "lv", tile.integer("l"), "pointId", tile.integer("i")));
    }

    private static Doc numbers(Troops attackers, Troops defenders)
    {
        return Doc.of("fight", 1, "atkTotal", attackers.count() + attackers.lost(), "atkRemain", attackers.count(),
                      "defTotal", defenders.count() + defenders.lost(), "defRemain", defenders.count());
    }

    /** The kills are shared out by numbers. */
    private static void describeSide(Doc report, String side, Troops troops, long kills)
    {
        long all = Math.max(1, troops.count() + troops.lost());
        long left = kills;
        List<Doc> companies = new ArrayList<>();
        for (Troops.Company company : troops.companies)
        {
            boolean isLast = companies.size() == troops.companies.size() - 1;
            long share = isLast ? left : kills * (company.num + company.lost) / all;
            left -= share;
            companies.add(Doc.of("armId", company.kind.text("id"), "num", company.num, "dead", company.lost - company.hurt,
                                 "hurt", company.hurt, "kill", share));
        }
        report.set(side + "Report", companies).set(side + "Gen", List.of()).set(side + "PowerLost", troops.powerLost());
        report.set(side + "ArmyTotal", Doc.of("num", troops.count(), "dead", troops.lost() - troops.hurt(),
                                              "hurt", troops.hurt(), "kill", kills));
    }
}
