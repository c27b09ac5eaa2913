package server.handlers;

import java.time.Duration;
import java.util.Map;
import server.Doc;
import server.Feature;
import server.Goods;

/** What the fields make, its boost, and the taps that spend stamina on a field or a builder. */
public final class Harvest extends Feature
{
    /** In gold; the game reads it as a field's "para3". */
    static final int BOOST_PRICE = 40;

    private record Field(int resource, int bonusEffect, int boostItem)
    {
    }

    private static final Map<Integer, Field> FIELDS = Map.of(
        412000, new Field(Goods.STONE, 51, 200030),
        413000, new Field(Goods.WOOD, 50, 200027),
        414000, new Field(Goods.IRON, 52, 200029),
        415000, new Field(Goods.FOOD, 53, 200028));

    private static final double HOUR = 3_600_000;
    private static final int STORAGE_BONUS = 132;
    private static final int STEELWORKS = 409000;
    private static final int STEEL_BONUS = 54;
    private static final int TAP_ROW = 900001;
    private static final int TAP_YIELD = 200;
    private static final Duration TAP_SAVING = Duration.ofMinutes(1);

    @Override
    protected void register()
    {
        on("build.collect", this::collect);
        on("building.addOutPut", this::boost);
        on("res.building.click", this::tapField);
        on("building.click", this::tapBuilder);
        onNewPlayer(this::awaitSteel);
    }

    static boolean isField(Doc building)
    {
        return FIELDS.containsKey(building.integer("itemId"));
    }

    private Doc buildingOf(Doc params)
    {
        return feature(Buildings.class).byUuid(params.text("uuid"));
    }

    private static Field fieldOf(Doc building)
    {
        return found(FIELDS.get(building.integer("itemId")));
    }

    /** "para1" is made in an hour, and once more without bonuses while a boost runs; "para2" can be stored. */
    private Doc collect(Doc params)
    {
        Doc building = buildingOf(params);
        Field field = fieldOf(building);
        long since = building.has("refreshTime") ? building.number("refreshTime") : now();
        long boostedFrom = Math.max(since, building.number("boostTime"));
        long boosted = Math.max(Math.min(building.number("effectTime"), now()) - boostedFrom, 0);
        double hours = ((now() - since) * (1 + effect(field.bonusEffect) / 100) + boosted) / HOUR;
        double storage = building.number("para2") * (1 + effect(STORAGE_BONUS) / 100);

        grant(Goods.of(field.resource, (long) Math.min(hours * building.number("para1"), storage)));
        building.set("refreshTime", now());
        return resources();
    }

    /** What all fields make in that time. The game adds it up by itself. */
    void bringIn(double hours)
    {
        for (Doc building : player().list("building").stream().filter(Harvest::isField).toList())
        {
            Field field = fieldOf(building);
            double output = building.number("para1") * (1 + effect(field.bonusEffect) / 100);
            grant(Goods.of(field.resource, (long) (hours * output)));
        }
    }

    /** Steel needs no collecting: the works deliver it each hour, until their storage is full. */
    private void awaitSteel()
    {
        after(Duration.ofHours(1), () -> {
            Buildings buildings = feature(Buildings.class);
            long made = (long) (buildings.sumOf(STEELWORKS, "para1") * (1 + effect(STEEL_BONUS) / 100));
            long room = buildings.sumOf(STEELWORKS, "para2") - owned(Goods.SILVER);
            if (buildings.levelOf(STEELWORKS) > 0 && room > 0)
            {
                grant(Goods.of(Goods.SILVER, Math.min(made, room)));
                push("push.city.refresh", resources().pick("silver"));
            }
            awaitSteel();
        });
    }

    /** With the field's item, or for gold. */
    private Doc boost(Doc params)
    {
        Doc building = buildingOf(params);
        Doc item = row(fieldOf(building).boostItem);
        long seconds = row(item.text("para")).number("time");

        if (params.has("goods"))
        {
            feature(Items.class).spend(item.integer("id"), 1);
        }
        else
        {
            pay(Goods.gold(BOOST_PRICE));
        }
        if (building.number("effectTime") < now())
        {
            building.set("boostTime", now());
        }
        building.set("effectTime", now() + seconds * 1000);
        return building.pick("effectTime").set("gold", gold());
    }

    private Doc tapField(Doc params)
    {
        Field field = fieldOf(buildingOf(params));
        Doc reply = spendStamina(params).set("value", TAP_YIELD);
        grant(Goods.of(field.resource, TAP_YIELD));
        return reply.setAll(resources());
    }

    private Doc tapBuilder(Doc params)
    {
        Queues queues = feature(Queues.class);
        Doc queue = queues.byUuid(params.text("qUuid"));
        require(Queues.isBusy(queue));

        Doc reply = spendStamina(params).set("value", TAP_SAVING.toMillis());
        queues.hurry(queue, TAP_SAVING);
        return reply.setAll(queue.pick("qid", "type", "startTime", "updateTime"));
    }

    private Doc spendStamina(Doc params)
    {
        Doc left = feature(Stamina.class).spend(row(TAP_ROW).number("cost_enery"));
        return params.pick("buildid").set("power", 1).set("tili", left.number("stamina"));
    }
}
