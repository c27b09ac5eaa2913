package server.handlers;

import java.time.Duration;
import java.util.HashMap;
import java.util.List;
import java.util.Map;
import server.Doc;
import server.Troops;

/**
 * What other lords take from the map: fields, in which they gather, and monsters. It is theirs when they find it free, also
 * when the player's troops were on their way there. What has been used up is there again after a while.
 */
public final class Foragers extends MapFeature
{
    private static final Duration STAY = Duration.ofMinutes(4); // in a field, at most
    private static final Duration REGROWTH = Duration.ofMinutes(10);
    private static final int REACH = 15;        // tiles from the player's city
    private static final int PLAYERS_SHARE = 2; // of each kind, the nearest
    private static final String[] HOLDER = {"o", "uid", "pic", "ai", "asn"}; // of a field, as of a city
    private static final String[] AT_WORK = {"q", "spd", "sdt"};

    private record Stay(Doc march, Troops people)
    {
    }

    private final Map<Integer, Stay> gathering = new HashMap<>(); // by field

    @Override
    protected void register()
    {
        feature(TileDetails.class).onDetail((field, reply) -> {
            Stay stay = gathering.get(field.integer("i"));
            reply.setAll(stay == null ? new Doc() : stay.march.pick(AT_WORK));
        });
    }

    private OthersMarches marches()
    {
        return feature(OthersMarches.class);
    }

    /**
     * The free fields or monsters that the player can do without. A field's goods and a monster's level are in "t1", and he
     * may need just these: a newcomer can only beat the weakest.
     */
    List<Doc> spare(int type)
    {
        Map<String, Integer> seen = new HashMap<>();
        return map().near(type, REACH).stream()
            .filter(this::isOpen)
            .filter(each -> seen.merge(each.text("t1"), 1, Integer::sum) > PLAYERS_SHARE)
            .toList();
    }

    /** Whether somebody may be quicker than the player there, who finds another like it. */
    boolean isWorthRace(Doc target)
    {
        return isOpen(target) && map().near(target.integer("t"), REACH).stream().anyMatch(
            each -> isOpen(each) && each.text("t1").equals(target.text("t1")) && each.integer("i") != target.integer("i"));
    }

    private boolean isOpen(Doc thing)
    {
        return thing.text("o").isEmpty() && !feature(TileDetails.class).isPlaced(thing.integer("i"));
    }

    /** A lord's people go to a field or a monster. Who fights abroad sees none. */
    void send(Doc lord, Doc target, Duration way)
    {
        require(!feature(ServerWars.class).isAway());
        boolean hunts = target.integer("t") == WorldMap.MONSTER;
        Doc level = hunts ? Doc.of("l", row(target.text("t1")).integer("level")) : target;
        Troops people = feature(Battles.class).garrisonOf(level);
        marches().send(hunts ? Marches.HUNT : Marches.ORDINARY, lord, target, way, Doc.of("army", people.byClass(false)),
                       march -> whenHome(march.integer("serverId"), () -> arrive(march, lord, target, people)));
    }

    /** What the map keeps is that of the kingdom where the player is, who may be at war in another. */
    private void whenHome(int kingdom, Runnable work)
    {
        if (kingdom() == kingdom)
        {
            work.run();
        }
        else
        {
            after(Duration.ofMinutes(1), () -> whenHome(kingdom, work));
        }
    }

    private void arrive(Doc march, Doc lord, Doc target, Troops people)
    {
        int place = target.integer("i");
        Doc found = map().tile(place);
        if (found.integer("t") != target.integer("t") || !found.text("o").isEmpty())
        {
            push("push.world.march.fail", marches().turn(march));
            return;
        }
        if (feature(Marches.class).foragers().stream().anyMatch(own -> own.integer("dp") == place))
        {
            push("push.world.march.compete", Doc.of("userName", march.text("o"), "targetPoint", place));
        }
        if (found.integer("t") == WorldMap.FIELD)
        {
            gather(march, lord, people, found, new Doc());
            return;
        }
        useUp(place);
        long all = people.count();
        push("push.world.march.win",
             marches().turn(march).copy().setAll(Doc.of("fight", 1, "atkTotal", all, "atkRemain", all, "defTotal", 1,
                                                        "defRemain", 0, "mchp", 0)));
    }

    private void useUp(int place)
    {
        int kingdom = kingdom();
        map().clear(place);
        after(REGROWTH, () -> whenHome(kingdom, () -> map().growAgain(place)));
    }

    // In a field

    /** Who holds that field against others; null without anybody. */
    Troops at(int field)
    {
        return gathering.containsKey(field) ? gathering.get(field).people : null;
    }

    /** The march stays in a free field; `battle` is how it has got there. */
    void gather(Doc march, Doc lord, Troops people, Doc field, Doc battle)
    {
        double speed = (double) Marches.GATHERED_A_SECOND / feature(Marches.class).weightAt(field);
        long amount = Math.min(field.number("v"), (long) (speed * STAY.toSeconds()));
        march.setAll(Doc.of("sType", Marches.STAYING, "q", amount, "spd", speed, "sdt", now()));
        Stay stay = new Stay(march, people);
        gathering.put(field.integer("i"), stay);
        map().put(field.setAll(lord.pick(HOLDER)));
        push("push.world.march.win", march.copy().setAll(battle));
        at(now() + (long) Math.ceil(amount * 1000 / speed), () -> whenHome(march.integer("serverId"), () -> {
            if (gathering.get(field.integer("i")) == stay)
            {
                leave(field.integer("i"));
            }
        }));
    }

    /** With what they have gathered so far. */
    void leave(int place)
    {
        Doc march = gathering.remove(place).march;
        Doc field = map().tile(place);
        field.keySet().removeAll(List.of(HOLDER));
        long gathered = Math.min(march.number("q"), (long) ((now() - march.number("sdt")) * march.real("spd") / 1000));
        march.keySet().removeAll(List.of(AT_WORK));
        Doc told = marches().turn(march).copy();
        if (field.add("v", -gathered) > 0)
        {
            map().put(field);
        }
        else
        {
            useUp(place);
            told.set("empty", 1);
        }
        push("push.world.march", told);
    }
}
