package server.handlers;

import java.time.Duration;
import java.util.ArrayList;
import java.util.HashSet;
import java.util.LinkedHashMap;
import java.util.List;
import java.util.Map;
import java.util.Set;
import java.util.function.Consumer;
import java.util.stream.Stream;
import server.Doc;

/**
 * What others have on the march. The game hears of it when they set out and when they turn; who has missed that finds
 * them in the log-in data and in every piece of the map. A march is written as the game gets it.
 */
public final class OthersMarches extends MapFeature
{
    private static final int ALLY = 1;
    private static final int STRANGER = 2;
    private static final int OUTBOUND = 0;
    private static final int RETURNING = 2;
    private static final int NEIGHBOURHOOD = 12; // tiles
    /** The text that names who marches without a lord. */
    static final String MONSTERS = "108885";

    private final Map<String, Doc> running = new LinkedHashMap<>();
    private final Map<String, Doc> gathering = new LinkedHashMap<>(); // rallies, which the map doesn't show yet
    private final List<Doc> warnings = new ArrayList<>(); // all that the watch tower has been told
    private final Set<String> comingForPlayer = new HashSet<>(); // the uuids of those announced

    @Override
    protected void register()
    {
        onLogIn(data -> {
            Doc world = data.doc("world");
            world.list("m").addAll(runningIn(kingdom()));
            world.list("enemy").addAll(expected());
        });
        map().onArea((params, reply) -> reply.list("m").addAll(runningIn(params.integer("serverId"))));
        onChange(() -> Stream.concat(running.values().stream(), gathering.values().stream())
                           .filter(this::comesInVain).toList().forEach(this::callOff));
    }

    private List<Doc> runningIn(int kingdom)
    {
        return running.values().stream().filter(march -> march.integer("serverId") == kingdom).toList();
    }

    // Whom and where

    /** The cities round the player's whose lords are no allies, the nearest first. */
    public List<Doc> enemies()
    {
        return map().near(WorldMap.CITY, NEIGHBOURHOOD).stream().filter(city -> !isOfAlly(city)).toList();
    }

    boolean isOfAlly(Doc thing)
    {
        return isMember() && thing.text("ai").equals(user().text("allianceId"));
    }

    /** The player's city, as a target. */
    public Doc ownCity()
    {
        return map().tile(city());
    }

    /**
     * Not when the city or the gatherers have moved on since they set out, or the player has got a shield, joined their
     * alliance or gone to war in another kingdom. Who was announced turns round at once then.
     */
    public boolean reachesPlayer(Doc march)
    {
        return march.integer("serverId") == kingdom() && isPlayers(march.integer("dp")) &&
            feature(Statuses.class).shieldEnd() == 0 && !isOfAlly(march);
    }

    /** His city, or a field in which he gathers. */
    private boolean isPlayers(int place)
    {
        return place == city() || feature(Marches.class).gatherersAt(place) != null;
    }

    // A march

    /**
     * Between two things, as the map has them: send(SCOUT, lord, ownCity(), Stories.NOTICE, march -> ...). What the
     * map is to know besides, such as the "army", is in `more`. On arrival the story says what becomes of the march.
     */
    public Doc send(int method, Doc from, Doc to, Duration way, Doc more, Consumer<Doc> arrive)
    {
        Doc march = describe(method, from, to, now(), way).setAll(more);
        setOut(march, arrive);
        return march;
    }

    /** The same for a rally, which gathers first. Until it sets out, only who has been told of it knows. */
    Doc gather(int method, Doc from, Doc to, Duration wait, Duration way, Doc more, Consumer<Doc> arrive)
    {
        Doc march = describe(method, from, to, now() + wait.toMillis(), way).setAll(more);
        march.set("team", march.text("uuid")); // the map draws a rally, not the marches that it carries
        gathering.put(march.text("uuid"), march);
        at(march.number("st"), () -> {
            if (gathering.remove(march.text("uuid")) != null)
            {
                setOut(march, arrive);
            }
        });
        return march;
    }

    private Doc describe(int method, Doc from, Doc to, long start, Duration way)
    {
        return Doc.of("uuid", newUuid("march"), "serverId", kingdom(), "mType", method, "sType", OUTBOUND,
                      "oType", isOfAlly(from) ? ALLY : STRANGER, "o", from.text("o"), "ouid", from.text("uid"),
                      "color", Marches.CLOTH, "asn", from.text("asn"), "ai", from.text("ai"), "pic", from.text("pic"),
                      "tType", to.integer("t"), "tali", to.text("ai"), "sp", from.integer("i"), "dp", to.integer("i"))
            .setAll(Doc.of("st", start, "et", start + way.toMillis(), "mt", way.toMillis()));
    }

    private void setOut(Doc march, Consumer<Doc> arrive)
    {
        running.put(march.text("uuid"), march);
        tell(march);
        atEndOfWay(march, () -> arrive.accept(march));
    }

    /**
     * The watch tower lists it until it arrives. "type" says as what: 0 an attack, 1 scouts, 4 a rally, 9 monsters;
     * "soldiers", "power" and the like are what there is to read about it.
     */
    public void announce(Doc march, Doc more)
    {
        Doc warning = march.pick("uuid", "pic")
                          .setAll(Doc.of("uid", march.text("ouid"), "name", march.text("o"), "abbr", march.text("asn"),
                                         "allianceId", march.text("ai"), "createTime", now(),
                                         "arrivalTime", march.number("et"), "marchTime", march.number("mt"),
                                         "xy", march.integer("sp"), "attXy", march.integer("sp"),
                                         "defXy", march.integer("dp"), "defType", march.integer("tType")))
                          .setAll(more);
        warnings.add(warning);
        push("push.enemy.report", warning);
        if (isPlayers(march.integer("dp")) && march.integer("oType") != ALLY)
        {
            comingForPlayer.add(march.text("uuid"));
        }
    }

    private boolean comesInVain(Doc march)
    {
        return comingForPlayer.contains(march.text("uuid")) && march.integer("sType") == OUTBOUND && !reachesPlayer(march);
    }

    /** The watch tower drops whoever is said to arrive now. */
    private void callOff(Doc march)
    {
        warnings.stream().filter(warning -> warning.text("uuid").equals(march.text("uuid"))).forEach(warning -> {
            warning.set("arrivalTime", now());
            push("push.enemy.report", warning.pick("uuid").set("et", now()));
        });
        if (gathering.remove(march.text("uuid")) == null)
        {
            push("push.world.march.retreat", turn(march, now() - march.number("st")));
        }
        feature(Rallies.class).leave(march.text("uuid"), march.text("uuid")); // if the war list has it
    }

    /** What the watch tower has been told of, and has not arrived. */
    List<Doc> expected()
    {
        return warnings.stream().filter(warning -> warning.number("arrivalTime") > now()).toList();
    }

    /** When the latest of all that were announced arrives or has arrived; 0 without any. */
    long lastArrival()
    {
        return warnings.stream().mapToLong(warning -> warning.number("arrivalTime")).max().orElse(0);
    }

    boolean isOnWay(String uuid)
    {
        return running.containsKey(uuid);
    }

    boolean bringsMonsters(String uuid)
    {
        return expected().stream().anyMatch(warning -> warning.text("uuid").equals(uuid) && warning.has("monsterCount"));
    }

    /** As the watch tower tells of them. */
    List<Doc> monstersIn(String uuid)
    {
        return expected().stream().filter(warning -> warning.text("uuid").equals(uuid))
            .flatMap(warning -> warning.list("team").stream()).toList();
    }

    /** It turns where it is, and a rally ends with that; none on its way there, nothing to turn. */
    void callBack(String uuid)
    {
        Doc march = running.get(uuid);
        if (march != null && march.integer("sType") == OUTBOUND)
        {
            push("push.world.march.retreat", turn(march, now() - march.number("st")));
            feature(Rallies.class).leave(uuid, uuid);
        }
    }

    /** By so many milliseconds, also in the war list. */
    void hasten(String uuid, long saved)
    {
        Doc march = running.get(uuid);
        if (march != null)
        {
            march.set("et", Math.max(march.number("et") - saved, now()));
            boolean isReturning = march.integer("sType") == RETURNING;
            atEndOfWay(march, isReturning ? () -> running.remove(uuid) : () -> sendHome(march));
            push("push.world.march.spd", march.pick("uuid", "et"));
            feature(Rallies.class).hasten(march);
        }
    }

    /** Turns it, and tells the game. */
    public void sendHome(Doc march)
    {
        tell(turn(march));
    }

    /** Who is at war in another kingdom would see it there. */
    private void tell(Doc march)
    {
        if (march.integer("serverId") == kingdom())
        {
            push("push.world.march", march);
        }
    }

    /**
     * Only turns it, for a push of the story's own: push("push.world.march.win", turn(march).copy().setAll(outcome)). It
     * is gone when it is home.
     */
    public Doc turn(Doc march)
    {
        return turn(march, march.number("mt"));
    }

    /** The game places a march by its times, so they are those of the whole way, of which the end is left. */
    private Doc turn(Doc march, long left)
    {
        long end = now() + left;
        march.setAll(Doc.of("sType", RETURNING, "sp", march.integer("dp"), "dp", march.integer("sp"),
                            "st", end - march.number("mt"), "et", end));
        atEndOfWay(march, () -> running.remove(march.text("uuid")));
        return march;
    }

    /** Of monsters, who don't come home: the game shows the battle of that push, and then drops them. */
    public void end(Doc march, String result, Doc outcome)
    {
        running.remove(march.text("uuid"));
        push(result, Doc.of("uuid", march.text("uuid"), "o", march.text("o"), "fight", 1, "sp", march.integer("dp"),
                            "dp", march.integer("sp")).setAll(outcome));
    }

    /** How many are to be seen on their way. */
    long countOnWay()
    {
        return runningIn(kingdom()).stream().filter(march -> march.integer("sType") != Marches.STAYING).count();
    }

    boolean touch(int place)
    {
        return Stream.concat(running.values().stream(), gathering.values().stream())
            .anyMatch(march -> march.integer("sp") == place || march.integer("dp") == place);
    }

    /** Unless it has turned before. */
    private void atEndOfWay(Doc march, Runnable work)
    {
        long end = march.number("et");
        int state = march.integer("sType"); // who turns at half the way is home when he would have arrived
        at(end, () -> {
            if (march.number("et") == end && march.integer("sType") == state)
            {
                work.run();
            }
        });
    }
}
