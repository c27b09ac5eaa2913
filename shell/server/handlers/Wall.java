package server.handlers;

import java.time.Duration;
import server.Doc;
import server.Feature;
import server.Goods;

/** The city's wall: its repair, the fire that eats its defence until "ft", and who stands on it. */
public final class Wall extends Feature
{
    static final int WALL = 419000;
    private static final int DEFENCE_EFFECT = 125;
    private static final int COVER = 5; // percent of strength for who defends a whole wall, and for each hero on it
    private static final double BREACH = 0.1; // of the whole wall falls with the city
    private static final Duration FIRE = Duration.ofMinutes(30);

    private static final int ON_MARCH = 2; // a hero's "status"

    /** Up to when the fire's damage is in "cityDefValue". The game counts on from each value that it is told. */
    private long countedUntil;
    private long strength;

    @Override
    protected void register()
    {
        on("world.user.rcd", params -> repair());
        on("buy.citydef", params -> putOutFire());
        on("wall.defence", this::chooseDefenders);
        on("wall.prepare", params -> defenders());
        on("wall.auto.def", params -> defenders().setAll(params.pick("autoType")));
        onNewPlayer(() -> countedUntil = now());
        onLogIn(data -> data.doc("world").set("cityDefValue", countFire()));
        onNewPlayer(() -> strength = ownStrength());
        onChange(this::addGain);
    }

    /** Without what comes and goes, such as what the lord wears. */
    private long ownStrength()
    {
        return feature(Buildings.class).sumOf(WALL, "para2") +
            (long) player().doc("effect").real(String.valueOf(DEFENCE_EFFECT));
    }

    /** What a higher level or a research adds is whole. The game adds it up by itself. */
    private void addGain()
    {
        long before = strength;
        strength = ownStrength();
        if (strength > before)
        {
            ground().add("cityDefValue", strength - before);
        }
    }

    /** Of a whole wall. */
    long fullDefence()
    {
        return feature(Buildings.class).sumOf(WALL, "para2") + (long) effect(DEFENCE_EFFECT);
    }

    /** By how many percent it strengthens who defends the city. */
    double cover()
    {
        double whole = (double) countFire() / Math.max(fullDefence(), 1);
        return COVER * (Math.min(whole, 1) + player().list("userGenerals").stream().filter(this::isDefender).count());
    }

    /** One who is chosen, or with the automatic choice anyone who is at home. */
    private boolean isDefender(Doc hero)
    {
        boolean isAway = hero.integer("status") == ON_MARCH;
        return !isAway && (defenders().integer("autoType") == 1 || defenders().doc("defense").has(hero.text("uuid")));
    }

    /** A lost defence breaks a part of it, and sets the city on fire. */
    void fall()
    {
        ground().set("cityDefValue", Math.max(countFire() - (long) (fullDefence() * BREACH), 0));
        ground().set("ft", now() + FIRE.toMillis());
        push("push.world.injured", ground().pick("cityDefValue", "ft"));
        awaitRuin();
    }

    /** In the centre zone the fire may eat the whole wall, and with it the city. */
    private void awaitRuin()
    {
        if (ground().integer("gridType") != 0 || ground().number("ft") <= now())
        {
            return;
        }
        long left = countFire();
        if (left == 0)
        {
            feature(CityMoves.class).ruin();
            return;
        }
        after(Duration.ofMillis(left * Duration.ofHours(1).toMillis() / burntInAnHour() + 1), this::awaitRuin);
    }

    private long burntInAnHour()
    {
        return config("world_fire2").number(ground().integer("gridType") == 0 ? "k3" : "k1");
    }

    private Doc ground()
    {
        return player().doc("world");
    }

    /** Gives the defence that is left. */
    private long countFire()
    {
        long burning = Math.max(Math.min(ground().number("ft"), now()) - countedUntil, 0);
        long lost = burntInAnHour() * burning / Duration.ofHours(1).toMillis();
        long left = Math.max(ground().number("cityDefValue") - lost, 0);
        countedUntil = now();
        ground().set("cityDefValue", left);
        return left;
    }

    private Doc repair()
    {
        long pause = Duration.ofMinutes(player().doc("dataConfig").number("cityDefInterval")).toMillis();
        long defence = countFire();
        require(now() >= ground().number("lastCityDefTime") + pause && defence < fullDefence());
        ground().set("cityDefValue", Math.min(defence + config("world_fire1").number("k3"), fullDefence()));
        return ground().set("lastCityDefTime", now()).pick("cityDefValue", "lastCityDefTime");
    }

    private Doc putOutFire()
    {
        require(ground().number("ft") > now());
        pay(Goods.gold(config("world_fire1").number("k4")));
        long defence = countFire();
        ground().set("ft", now());
        return Doc.of("cityDef", defence, "remainGold", gold());
    }

    private Doc defenders()
    {
        return player().doc("wall");
    }

    /** Each parameter but the mode and the time names a defender. */
    private Doc chooseDefenders(Doc params)
    {
        Doc chosen = params.copy();
        chosen.remove("autoType");
        chosen.remove("cmdBaseTime");
        return defenders().setAll(params.pick("autoType")).set("defense", chosen);
    }
}
