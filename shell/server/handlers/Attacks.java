package server.handlers;

import java.time.Duration;
import java.util.ArrayList;
import java.util.List;
import java.util.Random;
import server.Doc;
import server.Feature;
import server.Goods;

/**
 * Somebody wants the player's city: first he sends scouts, then an army about as strong as the player's own, so that who
 * is at home, traps, allies and the wall decide. Whom the player has attacked comes for revenge, else a neighbour. A
 * defeat costs little, and brings a shield.
 */
public final class Attacks extends Feature
{
    private static final String STORY = "feud";
    private static final double WEAKEST = 0.6; // of all the player's soldiers, at home or not
    private static final double STRONGEST = 1.1;
    private static final Duration SCOUTS_WAY = Duration.ofMinutes(2);
    private static final Duration COUNCIL = Duration.ofMinutes(1); // from their arrival to the army's departure
    private static final Duration WRATH = Duration.ofMinutes(10);  // from the player's attack to the revenge
    private static final Duration GATHERING = Duration.ofMinutes(5); // of a rally

    private static final double PLUNDER = 0.2; // of what is above the safe amount
    private static final int SHIELD = 200601;

    private final Random luck = new Random(1); // the same armies in every run
    private int armies;
    private Doc avenger;
    private long revenge; // not before

    @Override
    protected void register()
    {
        happens(STORY, params -> begin());
        happens("attack", this::attack);
        feature(Stories.class).threat(STORY, Stories.Threat.ATTACK);
    }

    private OthersMarches marches()
    {
        return feature(OthersMarches.class);
    }

    // Who comes, and why

    /** The player has attacked a city. From a war's battlefield nobody follows him home. */
    void provoke(Doc city)
    {
        if (avenger == null && !feature(ServerWars.class).isAway())
        {
            avenger = city.copy();
            revenge = now() + WRATH.toMillis();
            feature(Stories.class).plan(STORY, revenge);
        }
    }

    boolean isAvenger(Doc city)
    {
        return avenger != null && avenger.text("uid").equals(city.text("uid"));
    }

    /** The avenger, else one of the neighbours. */
    private Doc nextEnemy()
    {
        Doc lord = avenger;
        avenger = null;
        return lord != null && !marches().isOfAlly(lord) ? lord : feature(Warbands.class).nextRival(false);
    }

    private void begin()
    {
        require(avenger == null || now() >= revenge);
        Doc lord = nextEnemy();
        feature(Scouts.class).send(lord, SCOUTS_WAY, scouts -> after(COUNCIL, () -> {
            // The city still lies where they have found it, and open.
            if (marches().reachesPlayer(scouts))
            {
                boolean isRally = armies++ % 2 == 1 && !lord.text("ai").isEmpty();
                setOut(lord, isRally ? Warbands.RALLY : Warbands.ARMY, strength(), GATHERING, Stories.NOTICE);
            }
        }));
    }

    /**
     * For a test: {"type": 0 an army, 1 scouts, 4 a rally, "power": of the army, "seconds": of its way and gathering,
     * "defType": 3 for gatherers as its target}.
     */
    private void attack(Doc params)
    {
        Duration way = params.has("seconds") ? Duration.ofSeconds(params.number("seconds")) : Stories.NOTICE;
        if (params.integer("defType") == WorldMap.FIELD)
        {
            feature(Ambushes.class).fallOnGatherers(way, params.real("power"));
            return;
        }
        Doc lord = nextEnemy();
        if (params.integer("type") == Scouts.SCOUT)
        {
            feature(Scouts.class).send(lord, way, scouts -> {});
            return;
        }
        setOut(lord, params.integer("type"), params.has("power") ? params.real("power") : strength(),
               params.has("seconds") ? way : GATHERING, way);
    }

    // The army

    private double strength()
    {
        double own = player().list("army").stream()
            .mapToDouble(kind -> (kind.number("free") + kind.number("march")) * kind.real("power")).sum();
        return own * (WEAKEST + (STRONGEST - WEAKEST) * luck.nextDouble());
    }

    private void setOut(Doc lord, int method, double power, Duration gathering, Duration way)
    {
        feature(Warbands.class).send(method, lord, marches().ownCity(), power, gathering, way,
                                     (march, enemies) -> arrive(march, enemies, lord));
    }

    private void arrive(Doc march, List<Battles.Army> enemies, Doc lord)
    {
        Battles battles = feature(Battles.class);
        AllianceManagement allies = feature(AllianceManagement.class);
        Doc city = marches().ownCity();
        List<Battles.Army> defenders = new ArrayList<>(allies.defenders());
        defenders.add(0, battles.homeGuard());
        Battles.Defence battle = battles.defend(enemies, defenders, city, Battles.AT_HOME);
        allies.settle(defenders.subList(1, defenders.size()));

        boolean isSafe = battle.held() || feature(LordSkills.class).hidesStores();
        Goods loot = isSafe ? Goods.NONE : plunder(enemies);
        if (!battle.held())
        {
            feature(Wall.class).fall();
        }
        feature(Warbands.class).finish(march, enemies, battle, player().doc("world").number("ft"));
        report(battle, lord, city, loot);
    }

    // What it costs

    /** As much as they can carry. */
    private Goods plunder(List<Battles.Army> enemies)
    {
        Goods open = Goods.NONE;
        for (int type = Goods.WOOD; type <= Goods.FOOD; type++)
        {
            long unsafe = Math.max(owned(type) - feature(Depot.class).safeOf(type), 0);
            open = open.and(Goods.of(type, (long) (unsafe * PLUNDER)));
        }
        double load = enemies.stream().mapToDouble(army -> army.troops().sum("load")).sum();
        long amount = open.parts().stream().mapToLong(Goods.Part::amount).sum();
        Goods loot = open.times(Math.min(1, load / Math.max(amount, 1)));
        pay(loot);
        push("push.city.refresh", resources());
        return loot;
    }

    private void report(Battles.Defence battle, Doc lord, Doc city, Goods loot)
    {
        Doc letter = battle.letter();
        letter.doc("detail").set("reward", Battles.listed(loot.times(-1))); // he has lost it
        feature(Mails.class).deliver(letter);
        feature(Warbands.class).tellAlliance(lord, city, battle.held(), loot);
        if (!battle.held())
        {
            feature(Mails.class).deliver(Doc.of("type", Mails.PLAIN, "itemIdFlag", 1, "title", "mailShieldTitle",
                                                "contents", "mailShieldText", "rewardId", Goods.item(SHIELD, 1).text()));
            feature(Caravans.class).sendSoon();
        }
    }
}
