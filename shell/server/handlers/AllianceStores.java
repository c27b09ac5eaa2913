package server.handlers;

import java.util.ArrayList;
import java.util.List;
import java.util.stream.Stream;
import server.Doc;
import server.Feature;
import server.Goods;

/** What lies in the alliance's warehouse, by member, and who gathers at its super mines. */
public final class AllianceStores extends Feature
{
    private final List<Doc> stored = new ArrayList<>();
    private final List<Doc> gatherers = new ArrayList<>();

    @Override
    protected void register()
    {
        onNewPlayer(() ->
        {
            if (isMember())
            {
                stored.addAll(data("territory").list("stored"));
                gatherers.addAll(data("territory").list("gatherers"));
            }
            else
            {
                player().set("storage", 0).set("storageTotal", 0);
            }
        });
        onMembership(this::empty);
        onNewDay(() -> {
            player().set("storage", 0);
            push("push.warehouse.store", player().pick("storage"));
        });
        feature(TerritoryDetails.class).onDetail((building, reply) ->
        {
            if (Territories.Kind.of(building) == Territories.Kind.WAREHOUSE)
            {
                reply.set("resourceList", stored);
            }
            else if (Territories.Kind.of(building) == Territories.Kind.MINE && reply.integer("stat") == Territories.DEPLETING)
            {
                reply.set("army", Stream.concat(reply.list("army").stream(), gatherers.stream()).toList());
            }
        });
    }

    /** What each member has in the warehouse. */
    public List<Doc> stored()
    {
        return stored;
    }

    boolean hasStored(String uid)
    {
        return stored.stream().anyMatch(one -> one.text("uid").equals(uid) && !Goods.resourcesOf(one).parts().isEmpty());
    }

    /** Who is expelled loses what he has there. */
    void forget(String uid)
    {
        stored.removeIf(one -> one.text("uid").equals(uid));
    }

    /** Refuses when the player has less there. */
    public void requireStored(Goods goods)
    {
        for (Goods.Part part : goods.parts())
        {
            require(own().number(Goods.RESOURCES.get(part.type())) >= part.amount());
        }
    }

    /** A march has brought it. */
    void putIn(Goods goods)
    {
        if (!goods.parts().isEmpty())
        {
            add(goods, 1);
            player().add("storage", weigh(goods));
            push("push.warehouse.store", player().pick("storage", "storageTotal"));
        }
    }

    /** For a march that sets out to fetch it: the next one finds only the rest. */
    void takeOut(Goods order)
    {
        if (!order.parts().isEmpty())
        {
            add(order, -1);
            push("push.warehouse.retrieve", player().pick("storageTotal"));
        }
    }

    /** The march has turned on its way. Without a warehouse the goods are at home by now, like all that lay there. */
    void putBack(Goods order)
    {
        if (order.parts().isEmpty())
        {
            return;
        }
        if (feature(Territories.class).hasWarehouse())
        {
            add(order, 1);
            push("push.warehouse.retrieve", player().pick("storageTotal"));
        }
        else
        {
            grant(order);
            push("push.city.refresh", resources());
        }
    }

    private void add(Goods goods, int sign)
    {
        goods.parts().forEach(part -> own().add(Goods.RESOURCES.get(part.type()), sign * part.amount()));
        player().add("storageTotal", sign * weigh(goods));
    }

    /** Everybody gets home what is his. */
    void handOut()
    {
        grant(Goods.resourcesOf(own()));
        stored.clear();
        player().set("storageTotal", 0);
        push("push.city.refresh", resources());
        push("push.warehouse.store", player().pick("storage", "storageTotal"));
    }

    /** As he was told when he left. */
    private void empty()
    {
        gatherers.clear();
        stored.clear();
        player().set("storage", 0).set("storageTotal", 0);
        push("push.warehouse.store", player().pick("storage", "storageTotal"));
    }

    private Doc own()
    {
        Doc user = user();
        return stored.stream().filter(one -> one.text("uid").equals(user.text("uid"))).findFirst().orElseGet(() ->
        {
            Doc added = user.pick("uid", "name", "pic", "picVer");
            stored.add(added);
            return added;
        });
    }

    private long weigh(Goods goods)
    {
        Doc weights = config("resources_weight");
        return goods.parts().stream().mapToLong(part -> part.amount() * weights.number("k" + (part.type() + 1))).sum();
    }
}
