package server.handlers;

import java.time.Duration;
import java.util.ArrayList;
import java.util.List;
import java.util.Locale;
import server.Doc;
import server.Feature;
import server.Goods;
import server.Json;

/**
 * The first egg, the dragons in training and their wheel. The log-in data do not tell the dragons: the game asks, every
 * half minute.
 */
public final class Dragons extends Feature
{
    private static final String FIRST_DRAGON = "5030000";
    private static final String IS_AWAY = "180031";
    private static final String IS_HEALTHY = "180010";
    private static final String IS_AWAKE = "180011";
    private static final String IS_FULL_GROWN = "180009"; // for the castle's level
    static final String IS_TIRED = "180033";
    // The egg
    private static final int HOTTEST = 60; // degrees, each of so many seconds
    private static final long COOLS_IN = 10_000;
    private static final int HEAT_OF_TAP = 2;
    private static final int COOLING_PRICE = 20;
    private static final int SAVED = 5; // seconds
    private static final int SAVED_BY_BURST = 60;
    // The wheel
    private static final int SPIN_PRICE = 20;
    private static final int MOST_TOKENS = 3;
    private static final int ITEMS = 0;
    private static final int ROB = 1;
    private static final int GUARD = 3;

    private final List<Doc> dragons = new ArrayList<>();
    private long restedUntil; // those at home have been given what they recover until then
    private long coldAt;
    private boolean mustCool;
    private int freeSpins = 1;
    private int spins;
    private int cell;
    private int tokens;
    private List<Doc> offers = List.of(); // whom the dragon may visit now

    @Override
    protected void register()
    {
        on("mydragon.ls", this::list);
        on("olduser.give.dragon", params -> giveToOldPlayer());

        on("get.first.dragon.egg.info", params -> egg());
        on("dragon.egg.click", this::tapEgg);
        on("buy.first.dragon.egg.cooldown", params -> coolEgg());
        on("fetch.first.dragon.egg", params -> hatch());

        on("mydragon.random.info", params -> wheel());
        on("mydragon.action.random", params -> spin());
        on("mydragon.action.get", params -> bring());
        on("mydragon.action.select", params -> Doc.of("ret", true));
        on("mydragon.op.giveup", params -> wheel());

        onNewDay(() -> freeSpins = 1);
        onNewPlayer(() -> {
            for (String feed : List.of("feed_exp", "feed_force", "feed_energy"))
            {
                for (String id : row(feed).text("ids").split(","))
                {
                    item(Integer.parseInt(id)).set("para1", row(id).text("para"));
                }
            }
        });
        Items items = feature(Items.class);
        items.onUse(row -> isFeed("feed_exp", row), (row, count, params) -> feed(params, "exp", row.number("para") * count));
        items.onUse(row -> isFeed("feed_force", row), (row, count, params) -> feed(params, "forces", row.number("para") * count));
        items.onUse(row -> isFeed("feed_energy", row), (row, count, params) -> feed(params, "energy", row.number("para") * count));
    }

    /** One, or all for an empty uuid. */
    Doc list(Doc params)
    {
        rest();
        String uuid = params.text("uuid");
        List<Doc> asked = dragons.stream().filter(one -> uuid.isEmpty() || uuid.equals(one.text("uuid"))).toList();
        return Doc.of("json_data", Json.write(asked));
    }

    /** Who has a dragon, or an egg that is to hatch, gets no other one. */
    private Doc giveToOldPlayer()
    {
        boolean hasOne = !dragons.isEmpty() || user().number("dragonEggFetchTime") > 0;
        return hasOne ? Doc.of("ret", false) : giveFirst();
    }

    private Doc giveFirst()
    {
        Doc dragon = Doc.of("uuid", newUuid("dragon"), "itemid", FIRST_DRAGON, "level", 1, "exp", 0, "hp", 100, "power", 200);
        rest();
        dragon.set("forces", 60).set("limit_forces", 100).set("energy", 30).set("limit_energy", 50);
        dragons.add(dragon);
        push("push.dragon.create", dragon);
        return Doc.of("ret", true);
    }

    // The egg. Its time is the player's, as the log-in tells it, in seconds.

    /** It hatches by itself after that time. */
    void layEgg(Duration wait)
    {
        user().set("dragonEggFetchTime", now() / 1000 + wait.toSeconds());
    }

    private Doc egg()
    {
        mustCool &= coldAt > now();
        return Doc.of("dragonEggFetchTime", user().number("dragonEggFetchTime"), "isCooling", mustCool ? 1 : 0,
                      "temperature", Math.max(coldAt - now(), 0) / COOLS_IN, "coolingFinishSec", coldAt / 1000,
                      "buyCoolPrice", COOLING_PRICE);
    }

    private Doc tapEgg(Doc params)
    {
        Doc state = egg();
        require(user().number("dragonEggFetchTime") > 0);
        if (mustCool)
        {
            return state; // quick fingers tap on until they hear that it is too hot
        }
        boolean isBurst = params.integer("isCrit") == 1;
        long saved = isBurst ? SAVED_BY_BURST : SAVED;
        user().add("dragonEggFetchTime", -saved);
        coldAt = Math.max(coldAt, now()) + HEAT_OF_TAP * COOLS_IN;
        mustCool = coldAt - now() >= HOTTEST * COOLS_IN;
        return egg().set("lessFetchTime", saved).set("critId", isBurst ? 1 : 0);
    }

    private Doc coolEgg()
    {
        egg();
        if (mustCool)
        {
            pay(Goods.gold(COOLING_PRICE));
            coldAt = now();
        }
        return egg().set("remainGold", gold());
    }

    private Doc hatch()
    {
        long time = user().number("dragonEggFetchTime");
        if (time == 0 && !dragons.isEmpty())
        {
            return new Doc(); // the player has missed that it has hatched
        }
        require(time > 0 && time * 1000 <= now());
        user().set("dragonEggFetchTime", 0);
        if (dragons.isEmpty())
        {
            giveFirst();
        }
        return Doc.of("reward", grant(Goods.parse(data("dragons").text("hatched"))));
    }

    // Feeding

    private boolean isFeed(String kind, Doc item)
    {
        return List.of(row(kind).text("ids").split(",")).contains(item.text("id"));
    }

    /** From the bag, which names no dragon, the first one eats. */
    private Doc feed(Doc params, String what, long amount)
    {
        rest();
        String uuid = params.text("dragon_uuid");
        Doc dragon =
            found(dragons.stream().filter(one -> uuid.isEmpty() || uuid.equals(one.text("uuid"))).findFirst().orElse(null));
        require(dragon.text("marchid").isEmpty(), IS_AWAY);
        long full = what.equals("exp") ? Long.MAX_VALUE : dragon.number("limit_" + what);
        require(dragon.number(what) < full, what.equals("forces") ? IS_HEALTHY : IS_AWAKE);
        require(!what.equals("exp") || mayGrow(dragon) || dragon.number(what) + amount <= endOfLevel(dragon), IS_FULL_GROWN);
        dragon.set(what, Math.min(dragon.number(what) + amount, full));
        boolean grows = false;
        while (dragon.number("exp") >= endOfLevel(dragon) && mayGrow(dragon))
        {
            dragon.add("level", 1);
            dragon.add("power", 60);
            dragon.set("limit_forces", row("exp_" + dragon.integer("level")).number("forces"));
            grows = true;
        }
        push(grows ? "push.dragon.levelup" : "push.dragon.refresh", dragon);
        return new Doc();
    }

    private long endOfLevel(Doc dragon)
    {
        return row("exp_" + dragon.integer("level")).number("value");
    }

    private boolean mayGrow(Doc dragon)
    {
        int next = dragon.integer("level") + 1;
        return rows("dragon_exp").stream().anyMatch(
            row -> row.text("id").equals("exp_" + next) && row.integer("castle") <= castleLevel());
    }

    // The wheel

    private Doc wheel()
    {
        return Doc.of("rest_free_time", freeSpins, "gold_cost", SPIN_PRICE, "stamina", row("DragonAction").integer("stamina"),
                      "defenceNum", tokens, "maxDefenceNum", MOST_TOKENS);
    }

    /** The cells come in turn, in steps of five: each once before any comes again. */
    private Doc spin()
    {
        if (freeSpins > 0)
        {
            freeSpins--;
        }
        else
        {
            pay(Goods.gold(SPIN_PRICE));
        }
        feature(Stamina.class).spend(row("DragonAction").number("stamina"));
        cell = spins++ * 5 % 12;
        return Doc.of("award", cell, "refresh", wheel());
    }

    private Doc bring()
    {
        Doc award = row("award_" + cell);
        int type = award.integer("type");
        if (type == ITEMS)
        {
            return Doc.of("award", grant(Goods.item(award.integer("itemId"), 1)));
        }
        if (type == GUARD)
        {
            tokens = Math.min(tokens + 1, MOST_TOKENS);
            return Doc.of("defenceNum", tokens);
        }
        offers = data("dragons").list(type == ROB ? "robbed" : "helped").stream().map(this::offer).toList();
        return Doc.of("array", offers);
    }

    /** A player's city on the map, and what the dragon would take or bring. */
    private Doc offer(Doc load)
    {
        Doc city = feature(WorldMap.class).tile(WorldMap.indexOf(load.integer("x"), load.integer("y")));
        return Doc.of("uid", city.text("uid"), "name", city.text("o"), "pic", city.text("pic"), "level", city.integer("l"),
                      "pointId", city.integer("i"), "abbr", city.text("asn"), "num", load.text("num"), "rType", load.text("rType"));
    }

    // Flights, for the marches

    /** Refuses when the dragon cannot go there; tells its load. */
    Goods send(String uuid, String target)
    {
        require(byUuid(uuid).text("marchid").isEmpty(), IS_AWAY);
        Doc offer = found(Doc.find(offers, "uid", target));
        offers = List.of();
        return Goods.of(Goods.RESOURCES.indexOf(offer.text("rType").toLowerCase(Locale.ROOT)), offer.number("num"));
    }

    boolean isHome(String uuid)
    {
        return dragons.stream().anyMatch(one -> one.text("uuid").equals(uuid) && one.text("marchid").isEmpty());
    }

    /** Out with the march of that id, home with "". */
    void setMarch(String uuid, String march)
    {
        push("push.dragon.refresh", byUuid(uuid).set("marchid", march));
    }

    // Beside the soldiers of a march

    boolean isRested(String uuid)
    {
        return byUuid(uuid).number("energy") >= row("energy_consume").number("num");
    }

    void tire(String uuid)
    {
        byUuid(uuid).add("energy", -row("energy_consume").number("num"));
    }

    /** By a share of its health, of which it keeps some. */
    void wound(String uuid, double share)
    {
        Doc dragon = byUuid(uuid);
        dragon.set("forces", Math.max(1, (long) (dragon.number("forces") * (1 - share))));
    }

    /** Empty when there is none. */
    Doc find(String uuid)
    {
        return uuid.isEmpty() ? new Doc() : byUuid(uuid);
    }

    private void rest()
    {
        dragons.stream().filter(dragon -> dragon.text("marchid").isEmpty()).forEach(dragon -> {
            recover(dragon, "forces", row("recovery_force"));
            recover(dragon, "energy", row("recovery_energy"));
        });
        restedUntil = now();
    }

    private void recover(Doc dragon, String what, Doc pace)
    {
        long step = pace.number("times") * 1000;
        long gain = (now() / step - restedUntil / step) * pace.number("num");
        dragon.set(what, Math.max(dragon.number(what), Math.min(dragon.number(what) + gain, dragon.number("limit_" + what))));
    }

    private Doc byUuid(String uuid)
    {
        rest();
        return found(Doc.find(dragons, "uuid", uuid));
    }
}
