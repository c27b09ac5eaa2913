package server.handlers;

import java.util.ArrayList;
import java.util.List;
import java.util.function.ToLongFunction;
import java.util.stream.Stream;
import server.Doc;
import server.Feature;
import server.Goods;
import server.Troops;

/**
 * The player's battles, the reports of them, and what his profile counts. The stronger side wins. A side begins with its
 * leader's army, and the player's own is the one with his uid. Monsters are no soldiers: a hunt only counts its losses.
 */
public final class Battles extends Feature
{
    /**
     * `lord` is as reports name him. Traps stand only in a city that defends itself, and its wall strengthens all. An empty
     * `support` is none; a dragon that fights along, or the city's turret, gets its "kill".
     */
    record Army(Doc lord, Troops troops, Troops traps, double cover, Doc support)
    {
        Army(Doc lord, Troops troops, Troops traps, double cover)
        {
            this(lord, troops, traps, cover, new Doc());
        }

        Army(Doc lord, Troops troops)
        {
            this(lord, troops, new Troops(), 0);
        }

        Stream<Troops.Company> companies()
        {
            return Stream.of(troops, traps).flatMap(part -> part.companies.stream());
        }

        double power()
        {
            return troops.sum("power") + traps.sum("power") + support.real("power");
        }
    }

    /** `told` goes into the push of the result; `loot` is carried home. */
    record Outcome(boolean won, Doc told, Goods loot)
    {
    }

    /** `told` goes into the push of the result, and `letter` to the player, once its "detail" has the "reward". */
    record Defence(boolean held, Doc told, Doc letter)
    {
    }

    /** Where the player's soldiers are counted. */
    static final String AT_HOME = "free";
    static final String ON_MARCH = "march";

    private static final int TURRET = 418000;
    private static final int SCOUT_REPORT = 8;
    private static final int CITY_BATTLE = 3;
    private static final int STRONGHOLD_BATTLE = 7;
    private static final List<String> GARRISON = List.of("107000", "107100", "107200");
    private static final int GARRISON_BY_LEVEL = 5; // of each kind, times the square of the castle's level
    private static final int STORE_BY_LEVEL = 500;  // of wood, and of food
    private static final int MONSTER_BY_LEVEL = 40; // soldiers that it is worth, times the square of its level
    private static final int PREY_BY_LEVEL = 500;   // food
    private static final List<Integer> ATTACKERS_BONUSES = List.of(301, 302); // effects on his soldiers, in percent
    private static final List<Integer> DEFENDERS_BONUSES = List.of(302);
    private static final double LOSER_LOSES = 0.5;
    private static final double BEATEN_DEFENDER_LOSES = 0.2;
    private static final double WINNER_LOSES = 0.2;   // against an equal
    private static final double WOUNDED = 0.5;        // of those who are lost, if there are beds
    private static final double DEFENDERS_WOUNDED = 0.8;

    private int beaten; // wild monsters

    @Override
    protected void register()
    {
    }

    Outcome attack(List<Army> attackers, Doc city)
    {
        Army own = ownIn(attackers);
        List<Army> defenders = List.of(guardOf(city));
        boolean won = fight(attackers, defenders, LOSER_LOSES);
        settle(own, ON_MARCH, won, true);
        long share = won ? Math.min(storeOf(city), feature(Marches.class).loadOf(own.troops()) / 2) : 0;
        Goods loot = share == 0 ? Goods.NONE : Goods.of(Goods.WOOD, share).and(Goods.of(Goods.FOOD, share));
        Doc letter = describe(attackers, defenders, city, won);
        letter.doc("detail").set("reward", listed(loot));
        Troops beaten = defenders.get(0).troops();
        double ownShare = (double) own.troops().killed() / Math.max(beaten.lost(), 1);
        feature(ServerWars.class).count(city, beaten, ownShare, won, letter.doc("detail"));
        feature(Mails.class).deliver(letter);
        return new Outcome(won, numbers(attackers, defenders), loot);
    }

    /**
     * Somebody attacks the player's city, his march in the field, or an ally whom he helps. What this costs him, AT_HOME
     * or ON_MARCH, is booked, counted and told; who is beaten loses few, and most of them are only wounded. An ally may also
     * be alone.
     */
    Defence defend(Army enemy, List<Army> defenders, Doc site, String place)
    {
        return defend(List.of(enemy), defenders, site, place);
    }

    Defence defend(List<Army> attackers, List<Army> defenders, Doc site, String place)
    {
        boolean held = !fight(attackers, defenders, BEATEN_DEFENDER_LOSES);
        Army own = ownIn(defenders);
        if (own != null && attackers.get(0).lord().integer("monster") == 1)
        {
            bookLosses(own, place, DEFENDERS_WOUNDED);
        }
        else if (own != null)
        {
            settle(own, place, held, false);
        }
        return new Defence(held, numbers(attackers, defenders), describe(attackers, defenders, site, !held));
    }

    /** All soldiers who are at home, and the traps, behind the wall. */
    Army homeGuard()
    {
        return new Army(ownLord(), standing("army"), standing("fort"), feature(Wall.class).cover(), turret());
    }

    private Doc turret()
    {
        long attack = feature(Buildings.class).sumOf(TURRET, "para1");
        return attack == 0 ? new Doc() : Doc.of("power", attack);
    }

    private Troops standing(String list)
    {
        Troops troops = new Troops();
        player().list(list).stream()
            .filter(kind -> kind.number("free") > 0)
            .forEach(kind -> troops.add(row(kind.text("id")), kind.number("free")));
        return troops;
    }

    Doc ownLord()
    {
        String tag = isMember() ? player().doc("alliance").text("abbr") : "";
        return user().pick("uid", "name", "pic", "picVer")
            .setAll(Doc.of("alliance", tag, "abbr", tag, "pointId", city()));
    }

    private Army ownIn(List<Army> side)
    {
        return side.stream().filter(army -> army.lord().text("uid").equals(uid())).findFirst().orElse(null);
    }

    /** The player's own army on that side has it beside itself. */
    List<Army> withDragon(List<Army> side, Doc dragon)
    {
        Army own = ownIn(side);
        return side.stream()
            .map(army -> army == own ? new Army(army.lord(), army.troops(), army.traps(), army.cover(), dragon.copy()) : army)
            .toList();
    }

    /** A monster that is not beaten keeps its wounds. What a beaten one leaves is the player's at once. */
    Outcome hunt(List<Army> hunters, Doc monster)
    {
        Army own = ownIn(hunters);
        int level = row(monster.text("t1")).integer("level");
        double health = monster.real("mchp") / monster.real("mmhp");
        Troops beast = new Troops().add(row(GARRISON.get(0)), (long) Math.ceil(MONSTER_BY_LEVEL * level * level * health));
        List<Army> prey = List.of(new Army(new Doc(), beast));
        double wound = strengthOf(hunters, ATTACKERS_BONUSES) / beast.sum("power");
        boolean won = fight(hunters, prey, LOSER_LOSES);
        bookLosses(own, ON_MARCH, WOUNDED);
        long left = won ? 0 : Math.max(1, (long) (monster.number("mchp") * (1 - wound)));
        boolean isWild = monster.integer("t") == WorldMap.MONSTER;
        Doc lord = player().doc("lord");
        boolean isFirst = won && isWild && level > lord.integer("pveLevel");
        if (won)
        {
            feature(WorldMap.class).clear(monster.integer("i"));
            lord.set("pveLevel", Math.max(lord.integer("pveLevel"), isWild ? level : 0)); // the ladder's next one is open
            feature(ScoreEvent.class).count(ScoreEvent.MONSTER, 1);
        }
        else
        {
            feature(WorldMap.class).put(monster.set("mchp", left));
        }

        Goods spoils = won ? Goods.of(Goods.FOOD, (long) PREY_BY_LEVEL * level).and(itemsOf(monster)) : Goods.NONE;
        List<Doc> gained = grant(spoils);
        Troops troops = own.troops();
        Doc losses = Doc.of("total", troops.count() + troops.lost(), "survived", troops.count(), "exp", 0,
                            "dead", troops.dead(), "hurt", troops.hurt(), "powerLost", troops.powerLost());
        Doc other = Doc.of("id", monster.text("t1"), "mmhp", monster.number("mmhp"), "mchp", left);
        feature(Mails.class).deliver(Doc.of("type", Mails.HUNT, "xy", monster.integer("i"), "att", losses, "def", other,
                                            "rateReward", gained, "firstKill", isFirst ? 1 : 0));
        Doc told = numbers(hunters, prey).set("mchp", left).set("rateReward", gained);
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
        else if (target.integer("t") != WorldMap.FIELD)
        {
            report.doc("user").set("noDef", 1).set("level", target.integer("l")); // nobody's portrait, but the building
        }
        feature(Mails.class).deliver(Doc.of("type", SCOUT_REPORT, "title", target.text("o"), "detail", report));
        player().doc("playerInfo").add("detectNum", 1);
        feature(Training.class).tellPower();
    }

    /** Goods as reports list them. */
    static List<Doc> listed(Goods goods)
    {
        return goods.parts().stream().map(part -> Doc.of("t", part.type(), "v", part.amount())).toList();
    }

    // The fight

    private double percent(List<Integer> bonuses)
    {
        return bonuses.stream().mapToDouble(this::effect).sum();
    }

    private double strengthOf(List<Army> side, List<Integer> ownBonuses)
    {
        Army own = ownIn(side);
        double bonus = own == null ? 0 : own.power() * (percent(ownBonuses) + own.cover()) / 100;
        return side.stream().mapToDouble(Army::power).sum() + bonus;
    }

    /** Whether the attackers win; both sides take their losses. */
    private boolean fight(List<Army> attackers, List<Army> defenders, double beatenDefendersLose)
    {
        double attack = strengthOf(attackers, ATTACKERS_BONUSES);
        double defence = strengthOf(defenders, DEFENDERS_BONUSES);
        boolean won = attack > defence;
        double winnerLoses = WINNER_LOSES * Math.min(attack, defence) / Math.max(attack, defence);
        lose(attackers, won ? winnerLoses : LOSER_LOSES);
        lose(defenders, won ? beatenDefendersLose : winnerLoses);
        shareOutKills(attackers, defenders);
        shareOutKills(defenders, attackers);
        return won;
    }

    private static void lose(List<Army> side, double share)
    {
        for (Army army : side)
        {
            army.troops().lose(share);
            army.traps().lose(share);
        }
    }

    /** By numbers. A lost trap is nobody's kill. */
    private static void shareOutKills(List<Army> side, List<Army> fallen)
    {
        long kills = fallen.stream().mapToLong(army -> army.troops().lost()).sum();
        double power = side.stream().mapToDouble(Army::power).sum();
        for (Army army : side)
        {
            if (!army.support().isEmpty())
            {
                army.support().set("kill", (long) (kills * army.support().real("power") / power));
                kills -= army.support().number("kill");
            }
        }
        List<Troops.Company> companies = side.stream().flatMap(Army::companies).toList();
        long all = companies.stream().mapToLong(company -> company.num + company.lost).sum();
        long counted = 0;
        long given = 0;
        for (Troops.Company company : companies)
        {
            counted += company.num + company.lost;
            company.killed = kills * counted / Math.max(all, 1) - given;
            given += company.killed;
        }
    }

    // What it means for the player

    private void settle(Army own, String place, boolean won, boolean attacks)
    {
        Doc record = player().doc("playerInfo");
        record.add(won ? "battleWin" : "battleLose", 1);
        if (attacks)
        {
            record.add(won ? "attackWin" : "attackLose", 1);
        }
        else if (won)
        {
            record.add("defenseWin", 1);
        }
        record.add("armyKill", own.companies().mapToLong(company -> company.killed).sum() + own.support().number("kill"));
        bookLosses(own, place, attacks ? WOUNDED : DEFENDERS_WOUNDED);
    }

    private void bookLosses(Army own, String place, double wounded)
    {
        Doc record = player().doc("playerInfo");
        feature(Hospital.class).admit(own.troops(), wounded); // an open hospital looks again when the soldiers change
        push("army.info", Doc.of("soldiers", takeAway(own.troops(), place), "fort", takeAway(own.traps(), AT_HOME)));
        record.add("armyDead", own.troops().dead());
        record.add("armyPower", -own.troops().powerLost());
        record.add("fortPower", -own.traps().powerLost());
        feature(Training.class).tellPower();
    }

    private List<Doc> takeAway(Troops troops, String place)
    {
        List<Doc> left = new ArrayList<>();
        for (Troops.Company company : troops.companies)
        {
            Doc kind = feature(Training.class).kindOf(company.kind.text("id"));
            kind.add(place, -company.lost);
            left.add(kind.pick("id", "free", "march"));
        }
        return left;
    }

    // Nobody plays the other cities: what they have follows from their level, and is there again after a battle.

    Army guardOf(Doc city)
    {
        return new Army(lordOf(city), garrisonOf(city));
    }

    Troops garrisonOf(Doc city)
    {
        Troops gatherers = city.integer("t") == WorldMap.FIELD ? feature(Foragers.class).at(city.integer("i")) : null;
        if (gatherers != null)
        {
            return gatherers;
        }
        Troops garrison = new Troops();
        GARRISON.forEach(id -> garrison.add(row(id), GARRISON_BY_LEVEL * city.number("l") * city.number("l")));
        return garrison;
    }

    private static long storeOf(Doc city)
    {
        return city.integer("t") == WorldMap.CITY ? STORE_BY_LEVEL * city.number("l") : 0;
    }

    static Doc lordOf(Doc tile)
    {
        return tile.pick("uid", "pic")
            .setAll(Doc.of("name", tile.text("o"), "alliance", tile.text("asn"), "abbr", tile.text("asn"),
                           "lv", tile.integer("l"), "pointId", tile.integer("i")));
    }

    private static long sum(List<Army> side, ToLongFunction<Troops> figure)
    {
        return side.stream().mapToLong(army -> figure.applyAsLong(army.troops())).sum();
    }

    private static Doc numbers(List<Army> attackers, List<Army> defenders)
    {
        long attackersLeft = sum(attackers, Troops::count);
        long defendersLeft = sum(defenders, Troops::count);
        return Doc.of("fight", 1, "atkTotal", attackersLeft + sum(attackers, Troops::lost), "atkRemain", attackersLeft,
                      "defTotal", defendersLeft + sum(defenders, Troops::lost), "defRemain", defendersLeft);
    }

    // The report

    /** The letter to the player, who is on one of the sides. */
    private Doc describe(List<Army> attackers, List<Army> defenders, Doc site, boolean attackersWon)
    {
        boolean attacks = ownIn(attackers) != null;
        Doc attacker = attackers.get(0).lord();
        Doc defender = defenders.get(0).lord();
        Doc report = Doc.of("atkUser", attacker, "defUser", defender, "warPoint", site.integer("i"),
                            "winner", (attackersWon ? attacker : defender).text("uid"), "createTime", now(),
                            "pointType", site.text("t"), "battleType", kindOfBattle(site));
        describeSide(report, "atk", attackers);
        describeSide(report, "def", defenders);
        attackers.stream().filter(army -> !army.support().isEmpty()).forEach(
            army -> report.set("atkDragon", Doc.of("dead", 0, "remain", 1, "kill", army.support().number("kill"))));
        Doc bonuses = new Doc();
        (attacks ? ATTACKERS_BONUSES : DEFENDERS_BONUSES)
            .forEach(number -> bonuses.set(number.toString(), String.valueOf(effect(number))));
        report.set(attacks ? "atkWarEffect" : "dfWarEffect", List.of(bonuses));
        // Its title tells him that he has attacked, in an ally's rally too.
        Doc summary = Doc.of("atkName", (attacks ? user() : attacker).text("name"),
                             "defName", defender.text("name"), "win", attacks == attackersWon ? 0 : 1);
        return Doc.of("type", Mails.BATTLE, "contents", summary, "detail", report);
    }

    private static int kindOfBattle(Doc site)
    {
        if (site.integer("t") == WorldMap.CITY)
        {
            return CITY_BATTLE;
        }
        return Territories.Kind.of(site) != null ? STRONGHOLD_BATTLE : 0;
    }

    private void describeSide(Doc report, String side, List<Army> armies)
    {
        Army leader = armies.get(0);
        List<Army> helpers = armies.subList(1, armies.size());
        report.set(side + "Gen", List.of()).set(side + "Report", describe(leader.troops()));
        report.set(side + "PowerLost", sum(armies, Troops::powerLost) + leader.traps().powerLost());
        report.set(side + "ArmyTotal", Doc.of("num", sum(armies, Troops::count), "dead", sum(armies, Troops::dead),
                                              "hurt", sum(armies, Troops::hurt), "kill", sum(armies, Troops::killed) + killsOfSupport(armies)));
        if (!leader.traps().companies.isEmpty())
        {
            report.set(side + "FortLost", describe(leader.traps()));
        }
        if (!helpers.isEmpty())
        {
            Doc own = player().doc("alliance").pick("alliancename", "abbr");
            report.set(side + "Alliance", ownIn(armies) != null ? own : leader.lord().pick("abbr"));
            report.set(side + "Helper", helpers.stream().map(army -> army.lord().text("uid")).toList());
            report.set(side + "HelpReport",
                       helpers.stream()
                           .map(army -> Doc.of("name", army.lord().text("name"), "armyInfo", describe(army.troops())))
                           .toList());
        }
    }

    private static long killsOfSupport(List<Army> side)
    {
        return side.stream().mapToLong(army -> army.support().number("kill")).sum();
    }

    private static List<Doc> describe(Troops troops)
    {
        return troops.companies.stream()
            .map(company -> Doc.of("armId", company.kind.text("id"), "num", company.num, "dead", company.lost - company.hurt,
                                   "hurt", company.hurt, "kill", company.killed))
            .toList();
    }
}
