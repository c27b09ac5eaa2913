package server.handlers;

import java.time.Duration;
import java.util.HashMap;
import java.util.HashSet;
import java.util.List;
import java.util.Map;
import java.util.Set;
import server.Doc;
import server.Feature;
import server.Goods;
import server.Refusal;

/**
 * All kinds of queue: their jobs begin, are sped up, end and are cancelled here. A feature says with addKind() what the
 * end of its jobs brings. A queue is an entry of the player's "queue", and its job is its "itemObj".
 */
public final class Queues extends Feature
{
    public static final int BUILDING = 0;

    private static final String BUILDERS_BUSY = "102152";
    private static final Duration TRIAL = Duration.ofDays(1);
    /** The game counts in whole seconds, and so may be a little ahead. */
    private static final long LEEWAY = 2000;

    public interface Kind
    {
        /** The job is over and its queue free. A speed-up that ended it tells the job as this leaves it. */
        void finish(Doc job);

        /** The queue is free, and what the job had cost is back. */
        default void cancel(Doc job)
        {
        }

        /** The share of the cost that a cancelled job gives back. */
        default double unfinished(Doc job)
        {
            return 1;
        }

        /** Whether a job stays in its queue when its time is over, until collect() is called. */
        default boolean waitsForCollection()
        {
            return false;
        }
    }

    private final Map<Integer, Kind> kinds = new HashMap<>();
    private final Map<String, Goods> costs = new HashMap<>(); // of the running jobs, by their queue's uuid
    private final Set<String> cancelled = new HashSet<>(); // queues that are free since their job was cancelled
    private boolean hadTrial;

    @Override
    protected void register()
    {
        on("queue.open", this::open);
        on("queue.ccd", this::speedUp);
        on("queue.finish", this::confirmEnd);
        on("queue.cancel", this::cancel);
        on("queue.rent", this::rent);
        onNewPlayer(() -> player().list("queue").stream().filter(Queues::isBusy).forEach(this::planEnd));
    }

    // For other features

    public void addKind(int type, Kind kind)
    {
        kinds.put(type, kind);
    }

    public static boolean isBusy(Doc queue)
    {
        return !queue.doc("itemObj").isEmpty();
    }

    public Doc byUuid(String uuid)
    {
        return found(player().find("queue", "uuid", uuid));
    }

    /** A type that "init" has no queue of gets one. */
    public List<Doc> ofType(int type)
    {
        if (player().find("queue", "type", type) == null)
        {
            player().list("queue").add(free(Doc.of("qid", 1, "type", type, "uuid", newUuid("queue"), "endTime", 0)));
        }
        return player().list("queue").stream().filter(queue -> queue.integer("type") == type).toList();
    }

    /** Pays, and gives the queue that has taken the job. Refuses when none is free for so long. */
    public Doc start(int type, Doc job, Duration time, Goods cost)
    {
        return start(type, job, time, cost, false);
    }

    /** A job that is cancelled gives its resources back, also those that gold was paid for. */
    public Doc start(int type, Doc job, Duration time, Goods cost, boolean withGold)
    {
        long end = now() + time.toMillis();
        Doc queue = ofType(type).stream()
                        .filter(one -> !isBusy(one) && (one.number("endTime") == 0 || one.number("endTime") >= end - LEEWAY))
                        .findFirst()
                        .orElseThrow(() -> new Refusal(type == BUILDING ? BUILDERS_BUSY : Refusal.IMPOSSIBLE));
        pay(withGold ? withGoldForLack(cost) : cost);
        costs.put(queue.text("uuid"), cost);
        cancelled.remove(queue.text("uuid"));
        queue.set("itemObj", job).set("startTime", now()).set("updateTime", end);
        planEnd(queue);
        return queue;
    }

    /** Brings the end of the job nearer. */
    public void hurry(Doc queue, Duration time)
    {
        queue.set("updateTime", Math.max(queue.number("updateTime") - time.toMillis(), now()));
        planEnd(queue);
    }

    public boolean isOver(Doc queue)
    {
        return isBusy(queue) && queue.number("updateTime") <= now() + LEEWAY;
    }

    /** Ends a job whose time is over, and gives it; refuses before. */
    public Doc collect(Doc queue)
    {
        require(isOver(queue));
        Doc job = queue.doc("itemObj");
        free(queue);
        if (kindOf(queue) != null)
        {
            kindOf(queue).finish(job);
        }
        return job;
    }

    // The end of a job

    private Kind kindOf(Doc queue)
    {
        return kinds.get(queue.integer("type"));
    }

    private boolean endsByItself(Doc queue)
    {
        return kindOf(queue) != null && !kindOf(queue).waitsForCollection();
    }

    private void planEnd(Doc queue)
    {
        long end = queue.number("updateTime");
        at(end, () -> {
            if (isBusy(queue) && queue.number("updateTime") == end && endsByItself(queue))
            {
                collect(queue);
            }
        });
    }

    private static Doc free(Doc queue)
    {
        return queue.set("itemObj", new Doc()).set("startTime", 0).set("updateTime", 0).set("isHelped", 0);
    }

    // Commands

    /** Once, a queue that is for rent can be tried for nothing. */
    private Doc open(Doc params)
    {
        Doc queue = byUuid(params.text("uuid"));
        require(!hadTrial && queue.number("endTime") != 0);
        hadTrial = true;
        return prolong(queue, TRIAL);
    }

    private Doc confirmEnd(Doc params)
    {
        Doc queue = byUuid(params.text("uuid"));
        if (isBusy(queue))
        {
            collect(queue);
        }
        return queue;
    }

    /** With items by their time; else to its end, for the gold that the game has asked of the player. */
    private Doc speedUp(Doc params)
    {
        Doc queue = byUuid(params.text("qUUID"));
        Doc job = queue.doc("itemObj");
        Doc reply = new Doc();
        // A job whose time is over costs nothing more, also while it waits to be collected.
        boolean goesOn = isBusy(queue) && queue.number("updateTime") > now();
        if (goesOn && params.text("itemUUID").isEmpty())
        {
            pay(Goods.gold(params.number("isGold")));
            hurry(queue, Duration.ofMillis(queue.number("updateTime") - now()));
        }
        else if (goesOn)
        {
            Doc item = feature(Items.class).byUuid(params.text("itemUUID"));
            long count = Math.max(params.number("itemCount"), 1);
            Duration time = Items.timeSavedBy(row(item.text("itemId"))).multipliedBy(count);
            feature(Items.class).spend(item.integer("itemId"), count);
            hurry(queue, time);
            reply.setAll(item.pick("itemId", "count"));
        }
        else if (!params.text("itemUUID").isEmpty())
        {
            // The game has taken one already.
            Doc item = player().find("items", "uuid", params.text("itemUUID"));
            reply.setAll(item == null ? new Doc() : item.pick("itemId", "count"));
        }
        boolean finished = queue.number("updateTime") <= now();
        if (finished && isBusy(queue) && endsByItself(queue))
        {
            collect(queue);
        }
        return reply.setAll(queue).set("itemObj", job).set("finished", finished).set("remainGold", gold());
    }

    private Doc cancel(Doc params)
    {
        Doc queue = byUuid(params.text("uuid"));
        require(isBusy(queue) || cancelled.contains(queue.text("uuid")));
        List<Doc> items = isBusy(queue) ? cancelJob(queue) : List.of();
        return Doc.of("queue", queue, "resource", resources(), "goods", items);
    }

    /** Gives the items that come back. */
    private List<Doc> cancelJob(Doc queue)
    {
        Doc job = queue.doc("itemObj");
        free(queue);
        cancelled.add(queue.text("uuid"));
        // The reply has no place for gold.
        Goods paid = costs.getOrDefault(queue.text("uuid"), Goods.NONE);
        Goods refund = new Goods(paid.parts().stream().filter(part -> part.type() != Goods.GOLD).toList())
                           .times(kindOf(queue) == null ? 1 : kindOf(queue).unfinished(job));
        List<Doc> items = grant(refund).stream()
                              .filter(reward -> reward.integer("type") == Goods.ITEM)
                              .map(reward -> reward.doc("value"))
                              .toList();
        if (kindOf(queue) != null)
        {
            kindOf(queue).cancel(job);
        }
        return items;
    }

    private Doc rent(Doc params)
    {
        Doc queue = byUuid(params.text("qUUID"));
        long unit = config("building_base").number("k8");
        long units = (params.number("rentTime") + unit - 1) / unit;
        require(units > 0 && queue.number("endTime") != 0);

        pay(Goods.gold(units * config("building_base").number("k9")));
        return Doc.of("gold", gold(), "queue", prolong(queue, Duration.ofSeconds(units * unit)));
    }

    private Doc prolong(Doc queue, Duration time)
    {
        return queue.set("endTime", Math.max(queue.number("endTime"), now()) + time.toMillis());
    }
}
