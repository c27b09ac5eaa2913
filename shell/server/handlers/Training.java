package server.handlers;

import java.time.Duration;
import java.util.List;
import server.Doc;
import server.Feature;
import server.Goods;

/**
 * Soldiers and traps: their kinds and counts, their training and their dismissal. A batch comes out of its building
 * one by one, as the game asks for them; what is left at its end is pushed. Its job has "num" and "remain".
 */
public final class Training extends Feature implements Queues.Kind
{
    /** What one type of building makes. */
    private record Line(int building, int queueType, int speedEffect)
    {
        boolean makesTraps()
        {
            return building == TRAP_WORKSHOP;
        }
    }

    private static final int MILITARY_TENT = 410000;
    private static final int TRAP_WORKSHOP = 416000;
    private static final int WALL = 419000;
    private static final List<Line> LINES = List.of(new Line(423000, 1, 113), new Line(424000, 8, 114),
                                                    new Line(425000, 9, 115), new Line(426000, 10, 116),
                                                    new Line(TRAP_WORKSHOP, 2, 67));

    private static final int TRAINING_SPEED = 66;
    private static final int TRAP_PLACES = 88;
    private static final int BATCH_PLACES = 131;
    /** How long a batch that gold has finished waits for the game to fetch it. */
    private static final Duration PATIENCE = Duration.ofSeconds(2);
    private static final String[] FIGURES = {"id", "level", "power", "attack", "defen", "health", "range", "speed", "load",
        "upkeep", "time", "wood", "food", "stone", "iron", "silver", "heal_res", "heal_time"};

    @Override
    protected void register()
    {
        on("army.add", params -> train(kindIn("army", params), params));
        on("fort.build", params -> train(kindIn("fort", params), params));
        on("army.cd", params -> trainAtOnce(kindIn("army", params), params));
        on("fort.cd", params -> trainAtOnce(kindIn("fort", params), params));
        on("army.push", this::fetchSome);
        on("army.complete", params -> fetchAll("army", params));
        on("fort.build.done", params -> fetchAll("fort", params));
        on("army.fire", params -> dismiss(kindIn("army", params), params.number("num")));
        on("fort.destory", params -> dismiss(kindIn("fort", params), params.number("num")));
        LINES.forEach(line -> queues().addKind(line.queueType, this));
        onNewPlayer(() -> {
            fill("army", "arms");
            fill("fort", "traps");
            player().doc("playerInfo").set("armyPower", powerOfAll("army")).set("fortPower", powerOfAll("fort"));
        });
        onLogIn(data -> List.of("army", "fort").forEach(list -> data.list(list).forEach(this::tellBatch)));
    }

    /** The player's entry of a kind: its figures, "free" at home and "march" away. */
    public Doc soldiers(String id)
    {
        return found(player().find("army", "id", id));
    }

    /** With their power; fewer for a negative number. */
    public void addFree(Doc kind, long num)
    {
        kind.add("free", num);
        player().doc("playerInfo").add(lineOf(kind).makesTraps() ? "fortPower" : "armyPower", (long) (num * kind.real("power")));
    }

    /**
     * The game adds up by itself only what comes out of a batch. What the army has done goes along: the display counts
     * the power up from one such message to the next.
     */
    void tellPower()
    {
        push("player.info", player().doc("playerInfo").pick("armyPower", "fortPower", "battleWin", "battleLose", "attackWin",
                                                            "attackLose", "defenseWin", "armyKill", "armyDead", "armyCure",
                                                            "detectNum"));
    }

    /** Of the simplest kind, which the reply's "id" and "free" tell. */
    Doc giveTraps(long num)
    {
        Doc kind = player().list("fort").get(0);
        addFree(kind, num);
        tellPower();
        return kind.pick("id").set("free", num);
    }

    // Kinds

    private Queues queues()
    {
        return feature(Queues.class);
    }

    /** Every kind of the table, with the counts and the running batch that "init" gives it. */
    private void fill(String list, String group)
    {
        for (Doc row : rows(group))
        {
            if (player().find(list, "id", row.text("id")) == null)
            {
                player().list(list).add(Doc.of("id", row.text("id"), "free", 0));
            }
            Doc kind = player().find(list, "id", row.text("id")).setAll(row.pick(FIGURES));
            Doc queue = queueOf(kind);
            if (isMaking(queue, kind))
            {
                queue.doc("itemObj").set("num", kind.number("train")).set("remain", kind.number("train"));
            }
        }
    }

    /** At home and away. */
    private long powerOfAll(String list)
    {
        return player().list(list).stream()
            .mapToLong(kind -> (long) ((kind.number("free") + kind.number("march")) * kind.real("power"))).sum();
    }

    private Doc kindIn(String list, Doc params)
    {
        return found(player().find(list, "id", params.text("id")));
    }

    /** Of soldiers or of traps. */
    Doc kindOf(String id)
    {
        Doc traps = player().find("fort", "id", id);
        return traps == null ? soldiers(id) : traps;
    }

    /** 0 when that building never makes it. */
    private long levelFor(Doc kind, Line line)
    {
        return row(line.building).groups("open_arms").stream()
            .filter(entry -> entry[1] == kind.number("id"))
            .mapToLong(entry -> entry[0])
            .findFirst()
            .orElse(0);
    }

    private Line lineOf(Doc kind)
    {
        return found(LINES.stream().filter(line -> levelFor(kind, line) > 0).findFirst().orElse(null));
    }

    private Doc queueOf(Doc kind)
    {
        return queues().ofType(lineOf(kind).queueType).get(0);
    }

    private static boolean isMaking(Doc queue, Doc kind)
    {
        return queue.doc("itemObj").text("itemId").equals(kind.text("id"));
    }

    private void tellBatch(Doc kind)
    {
        Doc queue = queueOf(kind);
        boolean runs = isMaking(queue, kind);
        kind.set("train", runs ? queue.doc("itemObj").number("remain") : 0).set("finish", runs ? queue.number("updateTime") : 0);
    }

    // Beginning

    private Buildings buildings()
    {
        return feature(Buildings.class);
    }

    /** Refuses what the city can't make. */
    private long checkedCount(Doc kind, Doc params)
    {
        Line line = lineOf(kind);
        long num = params.number("num");
        require(buildings().levelOf(line.building) >= levelFor(kind, line));
        require(num > 0 && num <= buildings().sumOf(MILITARY_TENT, "para1") + config("building_base").number("k2") + effect(BATCH_PLACES));
        if (line.makesTraps())
        {
            long standing = player().list("fort").stream().mapToLong(traps -> traps.number("free")).sum();
            require(standing < buildings().sumOf(WALL, "para1") + effect(TRAP_PLACES));
        }
        return num;
    }

    private Duration timeOf(Doc kind, long num)
    {
        Line line = lineOf(kind);
        double building = buildings().sumOf(line.makesTraps() ? TRAP_WORKSHOP : MILITARY_TENT, "para2");
        double speed = effect(line.speedEffect) + (line.makesTraps() ? 0 : effect(TRAINING_SPEED));
        return Duration.ofSeconds((long) (num * kind.number("time") / (1 + building / 100) / (1 + speed / 100)));
    }

    private Doc begin(Doc kind, long num, Duration time, Goods cost, boolean withGold)
    {
        Doc job = Doc.of("itemId", kind.integer("id"), "num", num, "remain", num);
        Doc queue = queues().start(lineOf(kind).queueType, job, time, cost, withGold);
        return resources().set("gold", gold()).set("finish", queue.number("updateTime")).set("queue", queue.copy());
    }

    private Doc train(Doc kind, Doc params)
    {
        long num = checkedCount(kind, params);
        return begin(kind, num, timeOf(kind, num), Goods.resourcesOf(kind).times(num), params.text("gold").equals("true"));
    }

    private Doc trainAtOnce(Doc kind, Doc params)
    {
        long num = checkedCount(kind, params);
        Goods cost = withGoldForLack(Goods.resourcesOf(kind).times(num)).and(goldForTime(timeOf(kind, num)));
        Doc reply = begin(kind, num, PATIENCE, cost, false);
        reply.set("finish", now()).doc("queue").set("updateTime", now());
        return reply;
    }

    // Fetching

    /** Lets so many of a batch out, and tells how it stands then. */
    private Doc release(Doc kind, Doc job, long num)
    {
        addFree(kind, num);
        if (!lineOf(kind).makesTraps())
        {
            feature(ScoreEvent.class).count(ScoreEvent.SOLDIER, num);
        }
        return Doc.of("armyId", kind.text("id"), "num", num, "remain", job.add("remain", -num), "free", kind.number("free"));
    }

    /** A batch that has ended meanwhile has nothing more to give. */
    private Doc fetch(Doc kind, Doc queue, boolean all)
    {
        if (!isMaking(queue, kind))
        {
            return release(kind, new Doc(), 0);
        }
        Doc job = queue.doc("itemObj");
        if (all)
        {
            require(queues().isOver(queue));
            Doc reply = release(kind, job, job.number("remain"));
            queues().collect(queue);
            return reply;
        }
        long whole = Math.max(queue.number("updateTime") - queue.number("startTime"), 1);
        long unfinished = job.number("num") - job.number("num") * (now() - queue.number("startTime")) / whole;
        return release(kind, job, Math.max(job.number("remain") - Math.max(unfinished, 0), 0));
    }

    private Doc fetchSome(Doc params)
    {
        return fetch(kindOf(params.text("armyId")), queues().byUuid(params.text("qUuid")), params.has("last"));
    }

    /** After an order for gold the game asks twice, the second time for kind 0: its queue is idle by then. */
    private Doc fetchAll(String list, Doc params)
    {
        Doc queue = queues().byUuid(params.text("uuid"));
        return params.number("id") == 0 ? new Doc() : fetch(kindIn(list, params), queue, true);
    }

    @Override
    public void finish(Doc job)
    {
        if (job.number("remain") > 0)
        {
            Doc kind = kindOf(job.text("itemId"));
            push("push.speed.army", release(kind, job, job.number("remain")).setAll(queueOf(kind).pick("qid", "type")));
        }
    }

    /** Those who have come out stay. */
    @Override
    public double unfinished(Doc job)
    {
        return job.real("remain") / job.number("num");
    }

    private Doc dismiss(Doc kind, long num)
    {
        require(num > 0 && num <= kind.number("free"));
        addFree(kind, -num);
        tellPower();
        return kind.pick("id", "free");
    }
}
