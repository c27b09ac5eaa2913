package server.handlers;

import java.time.Duration;
import java.util.ArrayList;
import java.util.Arrays;
import java.util.HashSet;
import java.util.LinkedHashSet;
import java.util.List;
import java.util.Set;
import server.Doc;
import server.Goods;

/**
 * The alliances' buildings on the world map: how they come and go, how troops raise them, and what the game asks about
 * them. Each stands in WorldMap as the game gets it. One in every state stands on the show ground.
 */
public final class Territories extends MapFeature
{
    /** Its number is that of its tiles, `keys` begins their keys, and `command` its commands and pushes. */
    public enum Kind
    {
        FORTRESS(14, "t", "territory", 10_000),
        MINE(18, "tr", "territory.resource", 5000),
        TURRET(20, "tt", "territory.turret", 2000),
        WAREHOUSE(21, "tw", "territory.warehouse", 5000),
        BANNER(23, "tf", "territory.flag", 1000);

        public final int number;
        public final String keys;
        public final String command;
        final int defence;

        Kind(int number, String keys, String command, int defence)
        {
            this.number = number;
            this.keys = keys;
            this.command = command;
            this.defence = defence;
        }

        /** Of what stands on a tile; null when that is no building of an alliance. */
        public static Kind of(Doc thing)
        {
            return Arrays.stream(values()).filter(kind -> kind.number == thing.integer("t")).findFirst().orElse(null);
        }

        boolean isLarge()
        {
            return this != TURRET && this != BANNER;
        }
    }

    // States
    public static final int BUILDING = 0;
    public static final int UNFINISHED = 1;
    public static final int GARRISONED = 2;
    public static final int READY = 3;
    public static final int DAMAGED = 4;
    public static final int REPAIRING = 5;
    public static final int DEPLETING = 6;

    private static final int FORTRESS_SLOTS = 5;
    private static final int FIRST_FORTRESS = 6001; // its row
    private static final int RANGE = 11;
    private static final int MOST_TROOPS = 100_000;
    private static final int MINE_RESERVE = 2_000_000;
    private static final int STRENGTH = 4; // of a garrison, as a city's level
    private static final String ZONES_HOLDER = "a1"; // the alliance that the player starts in
    private static final int ZONES = 3;
    private static final int TAX = 5000;
    private static final Duration WORK = Duration.ofMinutes(2); // until a building stands
    private static final Duration FLIGHT = Duration.ofMinutes(10); // of others who were beaten, before they repair
    private static final int SHOW_X = 452;
    private static final int SHOW_Y = 532;

    private final Set<Integer> standing = new LinkedHashSet<>(); // main tiles of all but the show ground's
    private final Set<Integer> placed = new HashSet<>();         // those of them that the player has placed
    private final List<Doc> spare = new ArrayList<>();           // fortresses and turrets that can be placed
    private int unlocked;                                        // fortresses of the alliance, as the last one's number

    private boolean hasTakenTax;

    @Override
    protected void register()
    {
        onNewPlayer(this::setUp);
        onMembership(() -> {
            spare.clear();
            countFortresses();
            countBonuses();
            standing.forEach(this::countGarrison);
            unlock();
        });
        onChange(this::unlock);
        onNewDay(() -> hasTakenTax = false);
        on("territory.check", params -> Doc.of("num", FORTRESS_SLOTS, "territory", list()));
        on("alliance.tile.info.get", params -> Doc.of("tiles_num", zones(), "award", hasTakenTax || zones() == 0 ? 1 : 0));
        on("daily.reward.tile.get", params -> {
            if (hasTakenTax)
            {
                return new Doc();
            }
            require(zones() > 0);
            hasTakenTax = true;
            return Doc.of("award", grant(Goods.of(Goods.WOOD, TAX)));
        });
        for (Kind kind : Kind.values())
        {
            on(kind.command + ".create", params -> create(kind, params));
            on(kind.command + ".cancel", params -> cancel(kind, params));
        }
        feature(TileDetails.class).onDetail((thing, reply) -> {
            if (Kind.of(thing) != null)
            {
                reply.setAll(detail(thing));
            }
        });
    }

    // For other features

    /** What stands on that tile or covers it; refuses when it is no building of the player's alliance. */
    public Doc own(int point)
    {
        Doc thing = map().tile(point);
        require(isOwn(thing));
        return thing;
    }

    public boolean isOwn(Doc thing)
    {
        return Kind.of(thing) != null && isMember() && allianceOf(thing).equals(alliances().own().text("uid"));
    }

    public boolean hasWarehouse()
    {
        return standing.stream().map(map()::tile).anyMatch(thing -> Kind.of(thing) == Kind.WAREHOUSE && isOwn(thing));
    }

    /** The main tile of one of the player's alliance; 0 while it has none. */
    int finishedFortress()
    {
        return standing.stream().map(map()::tile)
            .filter(thing -> Kind.of(thing) == Kind.FORTRESS && isOwn(thing) && isFinished(thing))
            .findFirst().orElse(new Doc()).integer("i");
    }

    /** The members have them while a fortress of theirs stands. */
    private void countBonuses()
    {
        player().set("territory_positive_effect", finishedFortress() != 0 ? 1 : 0);
    }

    /** What a field gains by the ground of an own fortress. */
    double bonusAt(int point, int effect)
    {
        boolean isField = map().tile(point).integer("t") == WorldMap.FIELD;
        return isField && isOwnGround(point) ? feature(Effects.class).ofTerritory(effect) : 0;
    }

    private boolean isOwnGround(int point)
    {
        Doc ground = map().ground(point);
        return isMember() && ground.text("taid").equals(alliances().own().text("uid")) && ground.integer("tactive") == 1;
    }

    /** The alliance is dissolved: all that it has built goes. */
    void clear()
    {
        standing.stream().map(map()::tile).filter(this::isOwn).toList().forEach(this::remove);
    }

    /** Those of the player's alliance that are finished. */
    List<Doc> turrets()
    {
        return standing.stream().map(map()::tile)
            .filter(thing -> Kind.of(thing) == Kind.TURRET && isOwn(thing) && isFinished(thing)).toList();
    }

    /** Whether a turret was there long before the player, and has seen enemies. */
    boolean hasFought(Doc turret)
    {
        return !placed.contains(turret.integer("i"));
    }

    /** Nobody is needed in a turret or a warehouse that is finished. */
    boolean takesTroops(Doc thing)
    {
        return isOwn(thing) && (Kind.of(thing) == Kind.MINE || knowsGarrison(Kind.of(thing)) || !isFinished(thing));
    }

    /** Another alliance's, that has a garrison. */
    boolean isEnemyStronghold(Doc thing)
    {
        return knowsGarrison(Kind.of(thing)) && !isOwn(thing);
    }

    private static boolean knowsGarrison(Kind kind)
    {
        return kind == Kind.FORTRESS || kind == Kind.BANNER;
    }

    private static boolean isFinished(Doc thing)
    {
        return thing.integer(Kind.of(thing).keys + "stat") > UNFINISHED;
    }

    /** What can be gathered there. */
    long reserveOf(Doc thing)
    {
        return Kind.of(thing) == Kind.MINE && isFinished(thing) ? MINE_RESERVE - thing.number("mined") : 0;
    }

    /** A march leaves with so much. */
    Goods mine(int point, long amount)
    {
        Doc thing = map().tile(point);
        thing.add("mined", amount);
        map().put(thing);
        return Goods.of(thing.integer("tres"), amount);
    }

    /** An enemy's stronghold as battles know a city: with a lord, who has its leader's face, and a garrison by its level. */
    Doc asTarget(Doc thing)
    {
        if (!isEnemyStronghold(thing))
        {
            return thing;
        }
        Doc ground = map().ground(thing.integer("i"));
        String leader = feature(Alliances.class).all().stream()
            .filter(alliance -> alliance.text("uid").equals(ground.text("taid")))
            .map(alliance -> alliance.text("learderUid")).findFirst().orElse("");
        return thing.copy().setAll(Doc.of("uid", ground.text("taid"), "o", ground.text("tname"), "asn", ground.text("tabbr"),
                                          "pic", feature(Profiles.class).briefly(leader).text("pic"), "l", STRENGTH));
    }

    /** Its garrison has been beaten. */
    void damage(int point)
    {
        Doc thing = map().tile(point);
        Kind kind = Kind.of(thing);
        boolean isAtWork = thing.integer(kind.keys + "stat") == REPAIRING;
        change(point, Doc.of("stat", DAMAGED, "def", (isAtWork ? reached(kind, thing) : thing.number(kind.keys + "def")) / 2));
        awaitOwners(point);
    }

    /** Others come back some time and repair what is theirs. The player's alliance waits for his troops. */
    private void awaitOwners(int point)
    {
        after(FLIGHT, () -> {
            Doc thing = map().tile(point);
            if (isDamaged(thing) && !isOwn(thing))
            {
                work(thing, REPAIRING);
            }
        });
    }

    private static boolean isDamaged(Doc thing)
    {
        Kind kind = Kind.of(thing);
        return knowsGarrison(kind) && thing.integer(kind.keys + "stat") == DAMAGED; // a mine is only full in that state
    }

    /** As replies tell it: with "maxSoldier", "alreadySoldier" and "territory". */
    public Doc detail(Doc thing)
    {
        Doc building = describe(thing);
        Doc reply = Doc.of("maxSoldier", MOST_TROOPS, "alreadySoldier", feature(Marches.class).troopsAt(thing.integer("i")),
                           "territory", building);
        return Kind.of(thing) == Kind.MINE ? reply.set("tq", building.number("tq")) : reply;
    }

    /** "uid", "stat", "curDef" ...: in milliseconds, and a speed by the millisecond. */
    public Doc describe(Doc thing)
    {
        Kind kind = Kind.of(thing);
        Doc ground = map().ground(thing.integer("i"));
        Doc building = Doc.of("type", kind.number, "pointId", thing.integer("i"), "uid", thing.text(kind.keys + "uid"),
                              "stat", thing.integer(kind.keys + "stat"), "curDef", thing.integer(kind.keys + "def"),
                              "maxDef", thing.integer(kind.keys + "defmax"), "allianceId", ground.text("taid"),
                              "allianceName", ground.text("tname"), "allianceAbbr", ground.text("tabbr"),
                              "updateTime", thing.number(kind.keys + "utime") * 1000,
                              "startTime", thing.number(kind.keys + "stime") * 1000);
        double speed = (double) kind.defence / WORK.toMillis();
        switch (kind)
        {
            case FORTRESS -> building.setAll(Doc.of("speed", speed, "count", thing.integer("tcount")));
            case MINE -> building.setAll(Doc.of("resType", thing.integer("tres"), "tq", MINE_RESERVE - thing.number("mined"),
                                                "buildingSpd",
                                                switch (building.integer("stat"))
                                                {
                                                    case DEPLETING -> 0.02;
                                                    case BUILDING, UNFINISHED -> speed;
                                                    default -> 0;
                                                }));
            case TURRET -> building.setAll(Doc.of("buildingSpd", speed, "count", thing.integer("ttcount")));
            case WAREHOUSE -> building.set("buildingSpd", speed);
            case BANNER -> building.setAll(Doc.of("speed", speed, "flag", thing.text("tflag"), "banner", thing.text("tflag")));
        }
        return building;
    }

    /** Changes "stat", "def" and the like of a building, and tells the game. */
    public void change(int point, Doc values)
    {
        Doc thing = map().tile(point);
        Kind kind = Kind.of(thing);
        values.forEach((key, value) -> thing.set(kind.keys + key, value));
        if (kind == Kind.FORTRESS)
        {
            thing.set("tactive", thing.integer("tstat") >= GARRISONED ? 1 : 0);
        }
        map().put(thing);
        countBonuses();
        Doc told = describe(thing);
        told.set("buildingSpd", told.has("speed") ? told.real("speed") : told.real("buildingSpd"));
        Doc works = Doc.of("territoryStat", told.integer("stat"), "territoryStartTime", told.number("startTime"),
                           "territoryUpdateTime", told.number("updateTime"));
        List<String> marches = feature(Marches.class).tellWorks(point, works);
        for (String march : marches.isEmpty() ? List.of("") : marches)
        {
            push("push." + kind.command + ".update", march.isEmpty() ? told : told.copy().set("uuid", march));
        }
    }

    /** A stronghold of others always defends itself; in one's own alliance's only those fight who have come. */
    private void countGarrison(int point)
    {
        Doc thing = map().tile(point);
        Kind kind = Kind.of(thing);
        int state = knowsGarrison(kind) ? thing.integer(kind.keys + "stat") : BUILDING;
        int now = isOwn(thing) && feature(Marches.class).troopsAt(point) == 0 ? READY : GARRISONED;
        if ((state == READY || state == GARRISONED) && state != now)
        {
            change(point, Doc.of("stat", now));
        }
    }

    /** After troops have come to a building or left it: with them its works go on. */
    void garrisonChanged(int point)
    {
        Doc thing = map().tile(point);
        Kind kind = Kind.of(thing);
        if (kind == null)
        {
            return;
        }
        boolean hasTroops = feature(Marches.class).troopsAt(point) > 0;
        int state = thing.integer(kind.keys + "stat");
        if (hasTroops && (state == UNFINISHED || isDamaged(thing)))
        {
            work(thing, state == UNFINISHED ? BUILDING : REPAIRING);
        }
        else if (!hasTroops && (state == BUILDING || state == REPAIRING))
        {
            change(point, Doc.of("stat", state == BUILDING ? UNFINISHED : DAMAGED, "def", reached(kind, thing), "stime", now() / 1000));
            awaitOwners(point);
        }
        else if (knowsGarrison(kind) && (state == READY || state == GARRISONED))
        {
            countGarrison(point);
        }
        else if (kind == Kind.MINE && isFinished(thing))
        {
            change(point, Doc.of("stat", hasTroops ? DEPLETING : READY, "stime", now() / 1000));
        }
        else if (hasTroops)
        {
            change(point, new Doc()); // those who have come learn what is done there
            long left = (kind.defence - reached(kind, thing)) * WORK.toMillis() / kind.defence;
            awaitEnd(kind, point, thing.text(kind.keys + "uid"), left); // on the show ground nobody has begun it
        }
    }

    /** Until it is whole. */
    private void work(Doc thing, int state)
    {
        Kind kind = Kind.of(thing);
        int point = thing.integer("i");
        change(point, Doc.of("stat", state, "stime", now() / 1000, "utime", (now() + timeLeft(kind, thing)) / 1000));
        awaitEnd(kind, point, thing.text(kind.keys + "uid"), timeLeft(kind, thing));
    }

    private void awaitEnd(Kind kind, int point, String uid, long time)
    {
        after(Duration.ofMillis(time), () -> finish(kind, point, uid));
    }

    private static long reached(Kind kind, Doc thing, long now)
    {
        long worked = now - thing.number(kind.keys + "stime") * 1000;
        return Math.min(kind.defence, thing.number(kind.keys + "def") + worked * kind.defence / WORK.toMillis());
    }

    private long reached(Kind kind, Doc thing)
    {
        return reached(kind, thing, now());
    }

    private static long timeLeft(Kind kind, Doc thing)
    {
        return (kind.defence - thing.number(kind.keys + "def")) * WORK.toMillis() / kind.defence;
    }

    /** Unless the works have stopped meanwhile. Only a garrison stays. */
    private void finish(Kind kind, int point, String uid)
    {
        Doc thing = map().tile(point);
        boolean isAtWork = List.of(BUILDING, REPAIRING).contains(thing.integer(kind.keys + "stat"));
        if (Kind.of(thing) == kind && thing.text(kind.keys + "uid").equals(uid) && isAtWork &&
            reached(kind, thing) >= kind.defence)
        {
            change(point, Doc.of("stat", knowsGarrison(kind) ? GARRISONED : READY, "def", kind.defence));
            if (!knowsGarrison(kind))
            {
                feature(Marches.class).recallFrom(point);
            }
        }
    }

    // What there is

    private Alliances alliances()
    {
        return feature(Alliances.class);
    }

    private String allianceOf(Doc thing)
    {
        return map().ground(thing.integer("i")).text("taid");
    }

    private void setUp()
    {
        for (Doc landmark : data("world").list("landmarks"))
        {
            if (Kind.of(landmark) != null)
            {
                standing.add(WorldMap.indexOf(landmark.integer("x"), landmark.integer("y")));
            }
        }
        countFortresses();
        countBonuses();
        for (int state = BUILDING; state <= DEPLETING; state++)
        {
            showState(SHOW_X + state * (RANGE - 1), SHOW_Y, state);
        }
    }

    private void countFortresses()
    {
        unlocked = (int) standing.stream().map(map()::tile)
            .filter(thing -> Kind.of(thing) == Kind.FORTRESS && isOwn(thing)).count();
    }

    private int zones()
    {
        return isMember() && alliances().own().text("uid").equals(ZONES_HOLDER) ? ZONES : 0;
    }

    /** The next fortress, with its turrets, once the alliance has grown enough. From the third on they take science. */
    private void unlock()
    {
        if (!isMember())
        {
            return;
        }
        Doc alliance = alliances().own();
        Doc next = Doc.find(rows("territory"), "id", FIRST_FORTRESS + unlocked);
        if (next == null || alliance.number("curMember") < next.number("condition1") ||
            alliance.number("fightpower") < next.number("condition2") || next.number("condition3") > feature(AllianceScience.class).levels())
        {
            return;
        }
        unlocked++;
        addSpare(Kind.FORTRESS);
        for (int turret = 0; turret < next.integer("towermunber_add"); turret++)
        {
            addSpare(Kind.TURRET);
        }
        alliances().report(Alliances.TO_PLACE, inNews(alliance.text("alliancename"), Kind.FORTRESS, unlocked));
    }

    private void addSpare(Kind kind)
    {
        spare.add(Doc.of("uid", newUuid(kind.name().toLowerCase()), "type", kind.number, "count", unlocked, "pointId", 0,
                         "stat", UNFINISHED));
    }

    /** A fortress of the first alliance, and round it the others as far as they know that state. */
    private void showState(int x, int y, int state)
    {
        map().put(make(Kind.FORTRESS, x, y, state)
                      .setAll(Doc.of("trange", RANGE - 2, "tcount", state + 3, "taid", "a1", "tid", state + 3, "tname", "Oakenhold",
                                     "tabbr", "OAK", "ticon", "Tree", "tactive", state >= GARRISONED ? 1 : 0)));
        map().put(make(Kind.BANNER, x + 1, y + 3, state).set("tflag", "GB"));
        if (state <= UNFINISHED || state == READY)
        {
            map().put(make(Kind.TURRET, x + 3, y + 1, state).set("ttcount", state + 3));
            map().put(make(Kind.WAREHOUSE, x - 2, y + 3, state));
        }
        if (state != GARRISONED && state != 5)
        {
            map().put(make(Kind.MINE, x + 3, y - 2, state).set("tres", state % 4));
        }
    }

    private Doc make(Kind kind, int x, int y, int state)
    {
        int defence = switch (state)
        {
            case BUILDING, UNFINISHED -> kind.defence / 4;
            case DAMAGED, REPAIRING -> knowsGarrison(kind) ? kind.defence / 2 : kind.defence;
            default -> kind.defence;
        };
        return Doc.of("i", WorldMap.indexOf(x, y), "t", kind.number, kind.keys + "uid", newUuid("building"),
                      kind.keys + "stat", state, kind.keys + "def", defence, kind.keys + "defmax", kind.defence,
                      kind.keys + "stime", now() / 1000, kind.keys + "utime", (now() + WORK.toMillis()) / 1000);
    }

    private List<Doc> list()
    {
        require(isMember());
        unlock();
        List<Doc> list = new ArrayList<>(standing.stream().map(map()::tile).filter(this::isOwn).map(this::describe).toList());
        list.stream().filter(building -> building.integer("type") == Kind.WAREHOUSE.number)
            .forEach(building -> building.set("resourceList", feature(AllianceStores.class).stored()));
        Doc alliance = alliances().own();
        spare.forEach(building -> list.add(building.copy().setAll(Doc.of("allianceAbbr", alliance.text("abbr"),
                                                                         "allianceName", alliance.text("alliancename")))));
        return list;
    }

    // Placing and removing

    private Doc create(Kind kind, Doc params)
    {
        require(alliances().isManager());
        int point = params.integer("point");
        int x = WorldMap.xOf(point);
        int y = WorldMap.yOf(point);
        Doc there = map().tile(point);
        if (there.integer("i") == point && isOwn(there) && Kind.of(there) == kind)
        {
            return Doc.of("remainGold", gold());
        }
        require(point >= 1 && hasRoom(kind, x, y));
        Doc thing = make(kind, x, y, UNFINISHED).set(kind.keys + "def", 0);
        Doc alliance = alliances().own();
        Doc told = Doc.of("tid", point, "aaid", alliance.text("uid"));
        switch (kind)
        {
            case FORTRESS -> thing.setAll(takeSpare(params, "tuid", "tcount"))
                .setAll(Doc.of("trange", RANGE, "taid", alliance.text("uid"), "tid", standing.size() + 20, "tname",
                               alliance.text("alliancename"), "tabbr", alliance.text("abbr"), "ticon", alliance.text("icon"),
                               "tactive", 0));
            case TURRET -> {
                thing.setAll(takeSpare(params, "ttuid", "ttcount"));
                told.set("ttcount", thing.integer("ttcount"));
            }
            case MINE -> {
                thing.set("tres", params.integer("resType"));
                told.set("type", params.integer("resType"));
            }
            case BANNER -> {
                pay(Goods.gold(config("alliance_territory1").number("k3")));
                thing.set("tflag", params.text("flag"));
                told.set("tflag", params.text("flag"));
            }
            case WAREHOUSE -> {
            }
        }
        map().put(thing);
        standing.add(point);
        placed.add(point);
        push("push." + kind.command + ".create", told);
        alliances().report(Alliances.PLACED, inNews(user().text("name"), kind,
                                                     thing.integer(kind.keys + (kind == Kind.MINE ? "es" : "count"))));
        return Doc.of("remainGold", gold());
    }

    /** Who, what, and which of them: its number, or a mine's resource. */
    private static Object[] inNews(String who, Kind kind, int number)
    {
        String type = String.valueOf(kind.number);
        return kind == Kind.WAREHOUSE ? new Object[] {who, type} : new Object[] {who, type, String.valueOf(number)};
    }

    private Doc takeSpare(Doc params, String uidKey, String countKey)
    {
        Doc taken = found(Doc.find(spare, "uid", params.text("uid")));
        spare.remove(taken);
        return Doc.of(uidKey, taken.text("uid"), countKey, taken.integer("count"));
    }

    /** A fortress stands outside every territory, the others on the ground of an own fortress that is finished. */
    private boolean hasRoom(Kind kind, int x, int y)
    {
        for (int step = 0; step < (kind.isLarge() ? 4 : 1); step++)
        {
            int index = WorldMap.indexOf(x - step % 2, y - step / 2);
            if (index == 0 || !terrain().isOpen(index) || map().tile(index).integer("t") != WorldMap.EMPTY)
            {
                return false;
            }
            Doc ground = map().ground(index);
            if (kind == Kind.FORTRESS ? ground.has("taid") : !isOwnGround(index))
            {
                return false;
            }
        }
        return true;
    }

    private Doc cancel(Kind kind, Doc params)
    {
        require(alliances().isManager());
        if (map().tile(params.integer("point")).integer("t") == WorldMap.EMPTY)
        {
            return Doc.of("pointId", params.integer("point"));
        }
        Doc thing = own(params.integer("point"));
        require(Kind.of(thing) == kind);
        if (kind == Kind.FORTRESS)
        {
            standing.stream().map(map()::tile).filter(other -> isOnGroundOf(thing, other)).toList().forEach(this::remove);
            alliances().report(Alliances.TO_PLACE, inNews(alliances().own().text("alliancename"), kind, thing.integer("tcount")));
        }
        remove(thing);
        return Doc.of("pointId", thing.integer("i"));
    }

    private boolean isOnGroundOf(Doc fortress, Doc other)
    {
        return Kind.of(other) != null && Kind.of(other) != Kind.FORTRESS &&
            map().ground(other.integer("i")).text("tid").equals(fortress.text("tid"));
    }

    private void remove(Doc thing)
    {
        Kind kind = Kind.of(thing);
        int point = thing.integer("i");
        if (kind == Kind.FORTRESS || kind == Kind.TURRET)
        {
            spare.add(Doc.of("uid", thing.text(kind.keys + "uid"), "type", kind.number, "count",
                             thing.integer(kind.keys + "count"), "pointId", 0, "stat", UNFINISHED));
        }
        feature(Marches.class).recallFrom(point);
        map().clear(point);
        standing.remove(point);
        placed.remove(point);
        countBonuses();
        push("push." + kind.command + ".cancel", Doc.of("pointId", point, "range", thing.integer("trange")));
        if (kind == Kind.WAREHOUSE)
        {
            feature(AllianceStores.class).handOut();
        }
    }
}
