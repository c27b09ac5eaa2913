package server.handlers;

import java.time.Duration;
import java.util.ArrayList;
import java.util.List;
import server.Doc;
import server.Feature;
import server.Goods;

/** The making of materials, one after the other. */
public final class Workshop extends Feature implements Queues.Kind
{
    private static final int MATERIALS = 12;

    /** The one in the making, then those that wait. */
    private final List<String> orders = new ArrayList<>();

    @Override
    protected void register()
    {
        on("queue.tool", params -> queue());
        on("create.tool", this::order);
        on("rm.tool", this::withdraw);
        on("havest.tool", this::collect);
        on("tool.queue.buy", this::addPlace);
        feature(Queues.class).addKind(MATERIALS, this);
    }

    private Doc queue()
    {
        return feature(Queues.class).ofType(MATERIALS).get(0);
    }

    private Doc order(Doc params)
    {
        String material = params.text("itemId");
        require(row(material).has("make") && orders.size() < places());
        orders.add(material);
        return Doc.of("queue", goOn());
    }

    private Doc withdraw(Doc params)
    {
        int index = params.integer("index");
        require(index >= 1 && index < orders.size());
        orders.remove(index);
        return goOn();
    }

    private Doc collect(Doc params)
    {
        Doc job = feature(Queues.class).collect(queue());
        return Doc.of("add", item(job.integer("itemId")), "queue", queue());
    }

    /** The one where materials are made, and those where orders wait. */
    private int places()
    {
        return player().doc("mixedInfo").integer("materialBackup");
    }

    private Doc addPlace(Doc params)
    {
        int places = params.integer("num");
        if (places <= places()) // it is open, and the reply that told so was lost
        {
            return player().doc("mixedInfo").pick("materialBackup");
        }
        require(places == places() + 1);
        long[] price = row(100099 + places).groups("queue_unlock").stream().mapToLong(part -> part[0]).toArray();
        pay(Goods.of((int)price[0], price[1]));
        Doc reply = player().doc("mixedInfo").set("materialBackup", places).pick("materialBackup");
        if (price[0] == Goods.GOLD)
        {
            return reply.set("gold", gold());
        }
        return reply.set(Goods.RESOURCES.get((int)price[0]), price[1]);
    }

    /** Begins the first order unless it runs, and gives the queue. */
    private Doc goOn()
    {
        if (orders.isEmpty())
        {
            return queue();
        }
        if (!Queues.isBusy(queue()))
        {
            Duration time = Duration.ofSeconds(row(orders.get(0)).groups("make").get(1)[0]);
            feature(Queues.class).start(MATERIALS, Doc.of("itemId", orders.get(0), "para", 0), time, Goods.NONE);
        }
        queue().doc("itemObj").set("allId", String.join(";", orders));
        return queue();
    }

    @Override
    public boolean waitsForCollection()
    {
        return true;
    }

    @Override
    public void finish(Doc job)
    {
        grant(Goods.item(job.integer("itemId"), 1));
        orders.remove(0);
        goOn();
    }

    @Override
    public void cancel(Doc job)
    {
        orders.clear();
    }
}
