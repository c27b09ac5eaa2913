package server.handlers;

import java.time.Duration;
import java.util.List;
import java.util.Random;
import server.Doc;
import server.Feature;
import server.Goods;
import server.Troops;

/**
 * A neighbour's riders fall on the player's gatherers, who may still go home when he sees them coming. Who is driven off
 * leaves the field and half of the load.
 */
public final class Ambushes extends Feature
{
    private static final int ARMY = 0; // as a march, and to the watch tower
    private static final String RIDERS = "107101";
    private static final double WEAKEST = 0.6; // of the gatherers
    private static final double STRONGEST = 1.3;
    private static final double PREY = 0.5; // of the load

    private final Random luck = new Random(1); // the same armies in every run

    @Override
    protected void register()
    {
        happens("ambush", params -> fallOnGatherers(Stories.NOTICE, 0));
        feature(Stories.class).threat("ambush", Stories.Threat.ATTACK);
    }

    private OthersMarches marches()
    {
        return feature(OthersMarches.class);
    }

    private Marches own()
    {
        return feature(Marches.class);
    }

    /** On some who will still be there; without a power the riders are about as strong as they. */
    void fallOnGatherers(Duration way, double power)
    {
        int place = own().fieldHeldUntil(now() + way.toMillis());
        require(place != 0);
        Doc lord = found(marches().enemies().stream()
                             .filter(city -> city.number("pt") * 1000 <= now()) // who has a shield attacks nobody
                             .findFirst().orElse(null));
        double equal = own().gatherersAt(place).sum("power");
        double strength = power > 0 ? power : equal * (WEAKEST + (STRONGEST - WEAKEST) * luck.nextDouble());
        Troops riders = new Troops().add(row(RIDERS), Math.max(1, Math.round(strength / row(RIDERS).real("power"))));
        Doc march = marches().send(ARMY, lord, feature(WorldMap.class).tile(place), way,
                                   Doc.of("army", riders.byClass(false)), arrived -> arrive(arrived, lord, riders));
        marches().announce(march, Doc.of("type", ARMY, "level", lord.integer("l"), "totalTroops", riders.count(),
                                         "power", (long) riders.sum("power"),
                                         "soldiers", riders.byKind("armyId", "count")));
    }

    private void arrive(Doc march, Doc lord, Troops riders)
    {
        if (!marches().reachesPlayer(march))
        {
            return; // the gatherers have left at the last moment, and the riders are about to be called off
        }
        Battles battles = feature(Battles.class);
        int place = march.integer("dp");
        Doc field = feature(WorldMap.class).tile(place);
        Battles.Army gatherers = new Battles.Army(battles.ownLord(), own().gatherersAt(place));
        Battles.Defence battle =
            battles.defend(new Battles.Army(Battles.lordOf(lord), riders), List.of(gatherers), field, Battles.ON_MARCH);
        Goods prey = own().endDefence(place, battle.held(), PREY);
        Doc letter = battle.letter();
        letter.doc("detail").set("reward", Battles.listed(prey.times(-1))); // he has lost it
        feature(Mails.class).deliver(letter);

        march.set("army", riders.byClass(false));
        Doc told = battle.told().copy().set("army", riders.byClass(true));
        if (battle.held())
        {
            push("push.world.march.fail", marches().turn(march).copy().setAll(told));
        }
        else
        {
            feature(Foragers.class).gather(march, lord, riders, feature(WorldMap.class).tile(place), told);
        }
    }
}
