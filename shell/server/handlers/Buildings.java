package server.handlers;

import java.time.Duration;
import java.util.List;
import java.util.stream.IntStream;
import java.util.stream.Stream;
import server.Doc;
import server.Feature;
import server.Goods;

/**
 * Building, upgrading, demolishing and moving, in the city and in the dragon valley. The job of a builder is the building
 * as it will be.
 */
public final class Buildings extends Feature implements Queues.Kind
{
    private static final int AT_ONCE = 1; // the "gold" of a command
    private static final int GOLD_FOR_LACK = 2;
    static final int DEMOLITION = 2; // a building's "opType"
    private static final int DRILL_GROUND = 427000;
    private static final int BUILD_SPEED = 68;
    private static final Duration DEMOLITION_TIME = Duration.ofSeconds(30);
    /** The one figure of a building whose table names none. */
    private static final int PLAIN_FIGURE_A_LEVEL = 13;
    private static final int MOVE_PERMIT = 200032;
    private static final int WATCH_TOWER = 417000;

    private static final int VALLEY_BUILDERS = 13; // a queue type
    private static final int HATCHERY = 450000;
    private static final int FOOD_FIELD = 452000;
    private static final int FIRST_OF_VALLEY = HATCHERY;
    private static final int FOOD_IN_AN_HOUR = 3600;
    private static final int FOOD_STORE = 100;
    private static final long FOR_EVER = 2_100_000_000_000L; // the game's seconds still hold it

    @Override
    protected void register()
    {
        on("build.info", params -> logInData().pick("building", "resource").set("gold", gold()));
        on("build.create", this::create);
        on("build.upgrade", this::upgrade);
        on("build.destroy", this::demolish);
        on("build.move", this::move);
        on("d.build.create", this::create);
        on("d.build.upgrade", this::upgrade);
        on("dFood.collect", this::collectDragonFood);
        feature(Queues.class).addKind(Queues.BUILDING, this);
        feature(Queues.class).addKind(VALLEY_BUILDERS, this);
        onNewPlayer(() -> all().forEach(building -> setLevel(building, building.integer("level"))));
        onNewPlayer(() -> valley().forEach(building -> setLevel(building, building.integer("level"))));
        onNewPlayer(() -> player().doc("playerInfo").set("buildingPower", powerOfAll()));
        onLogIn(data -> data.list("building").forEach(this::tellWork));
    }

    public Doc byUuid(String uuid)
    {
        Doc building = player().find("building", "uuid", uuid);
        return found(building == null ? player().find("dragonBuilding", "uuid", uuid) : building);
    }

    /** Of the highest of that type; 0 without one. */
    public int levelOf(int type)
    {
        return all().stream()
            .filter(building -> building.integer("itemId") == type)
            .mapToInt(building -> building.integer("level"))
            .max()
            .orElse(0);
    }

    /** Of a figure such as "para1", over all buildings of a type. */
    public long sumOf(int buildingType, String figure)
    {
        return player().list("building").stream()
            .filter(building -> building.integer("itemId") == buildingType)
            .mapToLong(building -> building.number(figure))
            .sum();
    }

    private List<Doc> all()
    {
        return player().list("building");
    }

    private List<Doc> valley()
    {
        return player().list("dragonBuilding");
    }

    private static boolean isOfValley(Doc building)
    {
        return building.integer("itemId") >= FIRST_OF_VALLEY;
    }

    /** All that stand where this one does. */
    private List<Doc> neighboursOf(Doc building)
    {
        return isOfValley(building) ? valley() : all();
    }

    private static int buildersOf(Doc building)
    {
        return isOfValley(building) ? VALLEY_BUILDERS : Queues.BUILDING;
    }

    /** The valley takes items only. */
    private Goods costOf(Doc building)
    {
        if (!isOfValley(building))
        {
            return Goods.resourcesOf(building);
        }
        Goods cost = Goods.NONE;
        for (long[] item : row(building.text("itemId")).groups("item"))
        {
            cost = cost.and(Goods.item((int) item[0], item[1]));
        }
        return cost;
    }

    /** The queue that works on it, or null. */
    private Doc builderOf(Doc building)
    {
        return feature(Queues.class).ofType(buildersOf(building)).stream()
            .filter(queue -> queue.doc("itemObj").text("uuid").equals(building.text("uuid")))
            .findFirst()
            .orElse(null);
    }

    private void tellWork(Doc building)
    {
        Doc builder = builderOf(building);
        building.set("updateTime", builder == null ? 0 : builder.number("updateTime"));
    }

    // Levels

    /** With the cost and time of the next one: those of the first level, grown by the square and by the level. */
    public Doc setLevel(Doc building, int level)
    {
        Doc row = row(building.text("itemId"));
        long growth = Math.max(level, 1);
        Goods.RESOURCES.forEach(resource -> building.set(resource, row.number(resource) * growth * growth));
        if (level > 0) // the panel of a new building names no stone
        {
            building.set("stone", row.number("next_stone") * growth * growth);
        }
        building.set("level", level).set("time", row.number("time") * growth).set("exp", row.number("exp") * growth);
        building.set("destroy_time", DEMOLITION_TIME.toSeconds());
        if (isOfValley(building)) // what the next level uses up, too
        {
            building.set("item", row.text("item"));
        }

        List<String> figures = figuresOf(row, level);
        for (int i = 0; i < figures.size(); i++)
        {
            building.set("para" + (i + 1), figures.get(i));
        }
        if (Harvest.isField(building))
        {
            building.set("para3", Harvest.BOOST_PRICE);
        }
        if (building.integer("itemId") == DRILL_GROUND)
        {
            building.set("army_num", building.integer("para1"));
        }
        if (building.integer("itemId") == WATCH_TOWER) // each level reveals one more detail of a march
        {
            building.set("para1", String.join(";", IntStream.rangeClosed(1, level).mapToObj(String::valueOf).toList()));
        }
        if (building.integer("itemId") == HATCHERY) // so many fields and lairs may stand
        {
            building.set("para1", (level + 1) + "|" + (level + 1));
        }
        if (building.integer("itemId") == FOOD_FIELD) // in an hour, and at most; it only yields while it is boosted
        {
            building.set("para1", FOOD_IN_AN_HOUR * growth).set("para2", FOOD_STORE * growth).set("effectTime", FOR_EVER);
        }
        return building.set("nextLevelParas", String.join(",", figuresOf(row, level + 1)));
    }

    /** From "head|text,level;text,figure;text,figure|...". A text without a figure counts as 0. */
    private static List<String> figuresOf(Doc row, int level)
    {
        String[] levels = row.text("information").split("\\|");
        if (levels.length < 2)
        {
            return List.of(String.valueOf(level * PLAIN_FIGURE_A_LEVEL));
        }
        return List.of(levels[Math.min(Math.max(level, 1), levels.length - 1)].split(";")).stream()
            .skip(1)
            .map(column -> column.contains(",") ? column.substring(column.indexOf(',') + 1) : "0")
            .toList();
    }

    /** What all levels up to its own have added. */
    long powerOf(Doc building)
    {
        List<long[]> powers = row(building.text("itemId")).groups("power");
        int level = building.integer("level");
        return level == 0 || powers.isEmpty() ? 0 : powers.get(0)[Math.min(level, powers.get(0).length) - 1];
    }

    /** A drill ground counts from its opening on. */
    private long powerOfAll()
    {
        return Stream.concat(all().stream(), valley().stream())
            .filter(building -> building.integer("itemId") != DRILL_GROUND || building.integer("lockState") == 1)
            .mapToLong(this::powerOf)
            .sum();
    }

    // Commands

    private Doc create(Doc params)
    {
        int type = params.integer("itemId");
        int pos = params.integer("pos");
        Doc site = Doc.of("itemId", type, "pos", pos, "uuid", newUuid("building"));
        Doc standing = Doc.find(neighboursOf(site), "pos", pos);
        if (standing == null)
        {
            require(!isOfValley(site) || hasRoomFor(type), "valleyFull");
            return raise(setLevel(site, 0), params.integer("gold"));
        }
        require(standing.integer("itemId") == type);
        return workOn(standing, params);
    }

    /** The hatchery's level says how many fields and how many lairs may stand. */
    private boolean hasRoomFor(int type)
    {
        Doc hatchery = player().find("dragonBuilding", "itemId", HATCHERY);
        if (type < FOOD_FIELD || hatchery == null)
        {
            return true;
        }
        long standing = valley().stream()
            .mapToInt(building -> building.integer("itemId"))
            .filter(other -> type == FOOD_FIELD ? other == FOOD_FIELD : other > FOOD_FIELD)
            .count();
        return standing < Long.parseLong(hatchery.text("para1").split("\\|")[type == FOOD_FIELD ? 0 : 1]);
    }

    private Doc upgrade(Doc params)
    {
        Doc building = byUuid(params.text("uuid"));
        return builderOf(building) == null ? raise(building, params.integer("gold")) : workOn(building, params);
    }

    /** For who orders it again, as he has missed that it is under way. */
    private Doc workOn(Doc building, Doc params)
    {
        Doc builder = found(builderOf(building));
        require(params.integer("gold") != AT_ONCE && builder.doc("itemObj").integer("opType") != DEMOLITION);
        return builder.copy().set("remainGold", gold());
    }

    /** The reply is the builder's queue, or the building when gold has ended the work at once. */
    private Doc raise(Doc building, int goldMode)
    {
        Doc next = setLevel(building.copy(), building.integer("level") + 1);
        Duration time = Duration.ofSeconds((long) (building.number("time") / (1 + effect(BUILD_SPEED) / 100)));
        Goods cost = costOf(building);
        Doc reply = next;
        if (goldMode == AT_ONCE)
        {
            pay(withGoldForLack(cost).and(goldForTime(time)));
        }
        else
        {
            reply = feature(Queues.class).start(buildersOf(building), next, time, cost, goldMode == GOLD_FOR_LACK);
        }
        if (building.integer("level") == 0)
        {
            neighboursOf(building).add(building);
        }
        if (goldMode == AT_ONCE)
        {
            finish(next);
        }
        return reply.copy().set("remainGold", gold());
    }

    private Doc demolish(Doc params)
    {
        Doc building = byUuid(params.text("uuid"));
        Doc builder = builderOf(building);
        if (builder != null && builder.doc("itemObj").integer("opType") == DEMOLITION)
        {
            return builder;
        }
        require(builder == null && row(building.text("itemId")).integer("num") > 1);
        require(!feature(Hospital.class).isLastWithWounded(building), "woundedInHospital");

        Doc job = building.copy().set("opType", DEMOLITION);
        builder = feature(Queues.class).start(buildersOf(building), job, DEMOLITION_TIME, Goods.NONE);
        building.set("opType", DEMOLITION);
        return builder;
    }

    private Doc collectDragonFood(Doc params)
    {
        Doc field = byUuid(params.text("uuid"));
        require(field.integer("itemId") == FOOD_FIELD);
        long seconds = Math.max(now() - field.number("refreshTime"), 0) / 1000;
        long made = Math.min(field.number("para1") * seconds / 3600, field.number("para2"));
        field.set("refreshTime", now());
        player().doc("resource").add("dragonFood", made);
        return player().doc("resource").copy();
    }

    /** What stands on the two positions changes places. */
    private Doc move(Doc params)
    {
        Doc first = player().find("building", "pos", params.integer("pos1"));
        Doc second = player().find("building", "pos", params.integer("pos2"));
        require(first != null || second != null);
        int group = moveGroup(params.integer("pos1"));
        require(group > 0 && group == moveGroup(params.integer("pos2")));

        if (feature(Items.class).spendOrBuy(MOVE_PERMIT))
        {
            push("push.item.del", item(MOVE_PERMIT).pick("itemId", "count", "uuid"));
        }
        place(first, params.integer("pos2"));
        place(second, params.integer("pos1"));
        return Doc.of("remainGold", gold());
    }

    /** Buildings change places within their group; 0 is none. */
    private static int moveGroup(int pos)
    {
        boolean isDrillGround = pos >= 21 && pos <= 25;
        if (pos < 6 || pos > 53 || isDrillGround)
        {
            return 0;
        }
        return pos >= 17 && pos <= 51 ? 1 : 2;
    }

    private void place(Doc building, int pos)
    {
        if (building == null)
        {
            return;
        }
        building.set("pos", pos);
        if (builderOf(building) != null)
        {
            builderOf(building).doc("itemObj").set("pos", pos);
        }
    }

    // The end of a builder's job

    @Override
    public void finish(Doc job)
    {
        Doc building = byUuid(job.text("uuid"));
        Doc powers = player().doc("playerInfo");
        powers.add("buildingPower", -powerOf(building));
        if (job.integer("opType") == DEMOLITION)
        {
            neighboursOf(building).remove(building);
            after(Duration.ZERO, () -> push("player.info", powers.pick("buildingPower"))); // the game takes none off
            return;
        }
        user().add("exp", building.number("exp"));
        if (building.integer("level") == 0)
        {
            building.set("refreshTime", now());
        }
        powers.add("buildingPower", powerOf(setLevel(building, job.integer("level"))));
        if (building.integer("itemId") == Wall.WALL &&
            building.integer("level") == player().doc("dataConfig").integer("shield_base_2"))
        {
            feature(Statuses.class).endBeginnersShield();
        }
        if (!isOfValley(building))
        {
            after(Duration.ZERO, () -> push("push.build_finish_upgrade", Doc.of("building", building.copy())));
        }
    }

    @Override
    public void cancel(Doc job)
    {
        Doc building = byUuid(job.text("uuid"));
        building.remove("opType");
        if (building.integer("level") == 0)
        {
            neighboursOf(building).remove(building);
        }
    }
}
