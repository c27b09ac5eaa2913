package server.handlers;

import java.time.Duration;
import java.util.HashMap;
import java.util.LinkedHashMap;
import java.util.List;
import java.util.Map;
import java.util.function.Predicate;
import server.Doc;
import server.Goods;
import server.Refusal;
import server.Troops;

/** The player's marches, on the server's clock: to scout, gather, camp, hunt, trade or attack, and home again. */
public final class Marches extends MapFeature
{
    // Methods
    static final int ORDINARY = 0;
    private static final int SCOUT = 1;
    private static final int TRADE = 3;
    private static final int RALLY = 4;
    private static final int JOIN = 5;
    static final int HUNT = 6;
    private static final int REINFORCE = 7; // an ally's city
    private static final int STORE = 10; // or to take out
    private static final int DRAGON_RAID = 12; // dragons fly without soldiers
    private static final int DRAGON_GIFT = 13;
    // States
    private static final int OUTBOUND = 0;
    static final int STAYING = 1;
    private static final int RETURNING = 2;

    private static final String TARGET_GONE = "103730";
    private static final int WANTS_TO_FIGHT = 2; // who has seen that the target is occupied
    private static final int MARCH_SPEED = 60; // an effect, in percent
    private static final int TRADE_SPEED = 74; // likewise
    private static final int SCOUT_SPEED = 30;
    private static final double HUNT_HASTE = 2.5;
    static final int GATHERED_A_SECOND = 20;
    private static final int GATHERING_SPEED = 65; // an effect, in percent
    private static final int LOAD = 78;            // likewise
    private static final int ALLIANCES_MINE = -1;  // in the place of a field's level
    private static final long SHORTEST_WAY = 1000;
    private static final long CLOCK_REACH = 10_000;
    static final int CLOTH = 200_060_050; // of carts and scouts, as RRRGGGBBB
    /** What is told of a march only while it works at its target. */
    private static final List<String> AT_WORK =
        List.of("q", "spd", "sdt", "collected", "changeCollectSpdTime", "territoryStat", "territoryStartTime",
                "territoryUpdateTime");
    /** What the game needs to know of a gathering march. */
    private static final List<String> GATHERING = List.of("q", "spd", "sdt", "collected", "changeCollectSpdTime");
    private static final List<String> DIGGING = List.of("treasureMapTime", "treasureMapFinishTime");

    private static final class March
    {
        Doc told; // as the game knows it; "sp" and "dp" change places when it turns
        Troops troops;
        Goods load = Goods.NONE;
        Goods order = Goods.NONE; // what it is to bring from the alliance's warehouse
        String dragon = "";
        Doc prey; // of a hunt or its rally, as it was when they set out; else null
        Doc report; // for the mail box, once it is home
        boolean attacks; // another alliance's building
        boolean gathers; // else its load is booty, or the alliance's
        boolean drivesOff; // who gathers in the field
        long wayTime;
        int plans; // only its latest is carried out

        Doc describe()
        {
            return told.copy().set("army", troops.byClass(false));
        }
    }

    private final Map<String, March> running = new LinkedHashMap<>();
    private final Map<String, March> atHome = new HashMap<>(); // those that were running
    private final Map<String, Doc> drillGrounds = new LinkedHashMap<>(); // those that have sent troops

    @Override
    protected void register()
    {
        onMembership(this::recallFromAllies);
        onChange(() -> running.values().forEach(this::adjustGathering));
        on("world.march", this::start);
        on("world.march.check", this::check);
        on("world.march.spd", this::speedUp);
        on("world.march.retreat", this::recall);
        on("world.get.march", this::details);
        on("treasuremap.spd", this::speedUpDig);
        on("build.get_school_info", params -> Doc.of("schools", List.copyOf(drillGrounds.values())));
        onLogIn(data -> data.doc("world").list("m").addAll(all()));
        onLogIn(data -> data.list("building").forEach(this::tellTroops));
        map().onArea((params, reply) -> reply.list("m").addAll(params.integer("serverId") == kingdom() ? all() : List.of()));
        feature(TileDetails.class).onDetail(this::tellGathering);
    }

    /** In milliseconds. */
    public long scoutTime(Doc target)
    {
        return wayTime(new Troops(), SCOUT, target);
    }

    /** What they can carry, in units of food. */
    long loadOf(Troops troops)
    {
        return troops.load(1 + effect(LOAD) / 100);
    }

    /** His marches bear his name as it is now. */
    void renameOwner()
    {
        running.values().forEach(march -> march.told.setAll(owner()));
    }

    /** Those on their way home go to where the city stands now, and so will the others. */
    void followCity()
    {
        for (March march : running.values())
        {
            Doc told = march.told;
            boolean isReturning = told.integer("sType") == RETURNING;
            boolean isLeader = told.text("team").equals(told.text("uuid"));
            if (!told.text("team").isEmpty() && !isLeader && !isReturning)
            {
                continue; // an ally's rally has a way of its own
            }
            double left = (told.real("et") - now()) / march.wayTime;
            march.wayTime = wayTime(march.troops, told.integer("mType"), map().tile(told.integer(isReturning ? "sp" : "dp")));
            if (isReturning)
            {
                long end = now() + Math.max(0, (long) (left * march.wayTime));
                told.setAll(Doc.of("dp", city(), "st", end - march.wayTime, "et", end, "mt", march.wayTime));
                planEndOfWay(march);
                push("push.world.march.retreat", march.describe());
            }
            else if (isLeader && told.integer("sType") == STAYING) // his rally still gathers
            {
                told.setAll(Doc.of("sp", city(), "et", told.number("st") + march.wayTime, "mt", march.wayTime));
                rallies().follow(told);
            }
        }
    }

    /** How many of the player's soldiers stay there. */
    long troopsAt(int point)
    {
        return stayingAt(point).stream().mapToLong(march -> march.troops.count()).sum();
    }

    /** Those soldiers, to fight there; it may be nobody. */
    Troops defendersAt(int point)
    {
        return Troops.together(stayingAt(point).stream().map(march -> march.troops).toList());
    }

    /** They have fought. The game would set its clock by one that has only just set out. */
    void tellLosses(int point)
    {
        stayingAt(point).stream()
            .filter(march -> march.told.number("st") < now() - CLOCK_REACH)
            .forEach(march -> push("push.world.march", march.describe()));
    }

    /** The player's troops there and on their way there, as members of a rally are told. */
    List<Doc> membersAt(int point)
    {
        return membersAt(point, march -> true);
    }

    /** Likewise in an ally's city, where carts and who joins his rally take no room. */
    List<Doc> helpersAt(int point)
    {
        return membersAt(point, march -> march.told.integer("mType") == REINFORCE);
    }

    private List<Doc> membersAt(int point, Predicate<March> counts)
    {
        return running.values().stream()
            .filter(march -> march.told.integer("sType") != RETURNING && march.told.integer("dp") == point)
            .filter(counts)
            .map(march -> Rallies.member(user(), march.told.text("uuid"), march.troops, march.told.number("st"),
                                         march.told.number("et")))
            .toList();
    }

    /** The player's marches there are told what is done there; gives their names. */
    List<String> tellWorks(int point, Doc works)
    {
        return stayingAt(point).stream().map(march -> march.told.setAll(works).text("uuid")).toList();
    }

    /** Those on their way to a field or a monster, as the game knows them. */
    List<Doc> foragers()
    {
        return running.values().stream()
            .map(march -> march.told)
            .filter(told -> told.integer("sType") == OUTBOUND && List.of(ORDINARY, HUNT).contains(told.integer("mType")))
            .filter(told -> List.of(WorldMap.FIELD, WorldMap.MONSTER).contains(told.integer("tType")))
            .toList();
    }

    /** Whether one leads there or comes from there. */
    boolean touch(int place)
    {
        return running.values().stream()
            .anyMatch(march -> march.told.integer("sp") == place || march.told.integer("dp") == place);
    }

    /** Who gathers in that field; null without anybody. */
    Troops gatherersAt(int field)
    {
        return stayingAt(field).stream()
            .filter(march -> march.told.integer("tType") == WorldMap.FIELD)
            .map(march -> march.troops).findFirst().orElse(null);
    }

    /** A field in which the player's troops will still gather then; 0 without any. */
    int fieldHeldUntil(long time)
    {
        return running.values().stream()
            .filter(march -> march.told.integer("tType") == WorldMap.FIELD && isGathering(march))
            .filter(march -> endOfGathering(march) > time)
            .mapToInt(march -> march.told.integer("dp")).findFirst().orElse(0);
    }

    /** After a battle in that field. Who is driven off leaves the enemy that share of the load, which it gives. */
    Goods endDefence(int field, boolean held, double share)
    {
        March march = stayingAt(field).get(0);
        if (held)
        {
            push("push.world.march", march.describe());
            return Goods.NONE;
        }
        turnBack(march);
        Goods lost = march.load.times(share);
        march.load = march.load.and(lost.times(-1));
        if (!march.load.parts().isEmpty())
        {
            march.report.set("reward", Battles.listed(march.load));
        }
        return lost;
    }

    void recallFrom(int point)
    {
        stayingAt(point).forEach(this::turnBack);
    }

    private List<March> stayingAt(int point)
    {
        return running.values().stream()
            .filter(march -> march.told.integer("sType") == STAYING && march.told.integer("dp") == point)
            .toList();
    }

    private void tellGathering(Doc field, Doc reply)
    {
        running.values().stream()
            .map(march -> march.told)
            .filter(told -> told.has("sdt") && told.integer("dp") == field.integer("i"))
            .forEach(told -> reply.setAll(told.pick(GATHERING.toArray(String[]::new))));
    }

    private Rallies rallies()
    {
        return feature(Rallies.class);
    }

    private Territories territories()
    {
        return feature(Territories.class);
    }

    private List<Doc> all()
    {
        return running.values().stream().map(March::describe).toList();
    }

    private Doc details(Doc params)
    {
        String uuid = params.text("uuid");
        OthersMarches others = feature(OthersMarches.class);
        if (others.bringsMonsters(uuid))
        {
            return Doc.of("uuid", uuid, "members", others.monstersIn(uuid));
        }
        if (others.isOnWay(uuid) && !rallies().membersOf(uuid).isEmpty()) // an ally's, with the player's soldiers
        {
            return Doc.of("uuid", uuid, "members", rallies().membersOf(uuid));
        }
        March march = atHome.containsKey(uuid) ? atHome.get(uuid) : ownIn(uuid);
        Doc told = march.told;
        Doc details =
            Doc.of("uuid", uuid, "name", told.text("o"), "targetPointIndex", told.integer("dp"),
                   "marchState", told.integer("sType"), "targetType", told.integer("tType"),
                   "marchType", told.integer("mType"), "startStamp", told.number("st"), "endStamp", told.number("et"),
                   "totalTroops", march.troops.count(), "soldiers", march.troops.byKind("armyId", "count"));
        boolean isRally = told.integer("mType") == RALLY && told.integer("sType") != RETURNING;
        List<Doc> rally = isRally ? rallies().membersOf(told.text("team")) : List.of();
        return rally.isEmpty() ? details : details.set("uid", told.text("ouid")).set("members", rally);
    }

    /** In place of what it was to do next. */
    private void plan(March march, long time, Runnable work)
    {
        int plan = ++march.plans;
        at(time, () ->
        {
            if (march.plans == plan)
            {
                work.run();
            }
        });
    }

    private void planEndOfWay(March march)
    {
        boolean isOutbound = march.told.integer("sType") == OUTBOUND;
        plan(march, march.told.number("et"), isOutbound ? () -> arrive(march) : () -> comeHome(march));
    }

    // Setting out

    private Doc check(Doc params)
    {
        Doc target = map().tile(params.integer("point"));
        require(target.integer("t") != WorldMap.EMPTY || params.integer("cityType") <= WorldMap.EMPTY, TARGET_GONE);
        // Who only wants to gather is spared a battle, which would also end his shield.
        require(!isHeld(target) || params.integer("wantToFight") == WANTS_TO_FIGHT, TARGET_GONE);
        return params.pick("point");
    }

    private Doc start(Doc params)
    {
        int method = params.integer("type");
        Doc target = targetOf(params);
        long wait = method == RALLY ? rallies().waitBy(params.integer("wtIndex")) : 0;
        boolean hasDragon = takesSoldiers(method) && feature(Dragons.class).isHome(params.text("my_dragon"));
        require(!hasDragon || feature(Dragons.class).isRested(params.text("my_dragon")), Dragons.IS_TIRED);
        March march = new March();
        march.troops = takesSoldiers(method) ? muster(params.doc("soldiers")) : new Troops();
        require(method != JOIN || march.troops.count() <= Rallies.roomIn(found(rallies().find(params.text("team")))));
        require(method != REINFORCE || march.troops.count() <= feature(AllyDefence.class).roomIn(target));
        payFor(march, params, target);
        moveSoldiers(march.troops, "free", "march");
        march.wayTime = wayTime(march.troops, method, target);
        march.told = describeWay(march, params, target);
        march.attacks = territories().isEnemyStronghold(target);
        march.drivesOff = isHeld(target);
        if (hasDragon)
        {
            march.dragon = params.text("my_dragon");
            feature(Dragons.class).tire(march.dragon);
        }
        if (!march.dragon.isEmpty())
        {
            feature(Dragons.class).setMarch(march.dragon, march.told.text("uuid"));
            march.told.set("mydragon", feature(Dragons.class).list(Doc.of("uuid", march.dragon)));
        }

        Doc reply = march.told.pick("uuid");
        if (method == RALLY)
        {
            gather(march, now(), now() + wait, march.wayTime, march.told.text("uuid"));
            reply.set("allianceBattleTeam", rallies().call(march.told, march.troops, target));
        }
        else
        {
            if (method == JOIN)
            {
                rallies().join(params.text("team"), march.told, march.troops);
                march.told.setAll(Doc.of("team", params.text("team"), "tType", WorldMap.CITY));
            }
            planEndOfWay(march);
        }
        running.put(march.told.text("uuid"), march);
        boolean isHostile = march.attacks || march.drivesOff ||
            (target.integer("t") == WorldMap.CITY && !helpsAlly(method) && !isFlight(method));
        boolean breaksShield = isHostile && feature(Statuses.class).breakShield();
        push("push.world.march", breaksShield ? march.describe().set("prt", 0) : march.describe());
        tellGround(march, 1);
        return carriesGoods(method) ? resources().set("uuid", march.told.text("uuid")).set("gold", gold()) : reply;
    }

    /** Refuses what the player may not march to, or not now. */
    private Doc targetOf(Doc params)
    {
        int point = params.integer("point");
        require(point >= 1 && point <= WorldMap.SIDE * WorldMap.SIDE);
        int method = params.integer("type");
        Doc target = map().tile(point);
        if (helpsAlly(method))
        {
            require(isCityOfAlly(point));
            target.setAll(Doc.of("i", point, "t", WorldMap.CITY, "ai", user().text("allianceId")));
        }
        String ground = groundOf(params);
        boolean camps = method == ORDINARY && params.integer("ownerFlag") == 0;
        require(target.integer("t") != WorldMap.EMPTY || camps || method == JOIN, TARGET_GONE);
        require(helpsAlly(method) || isOpenTo(method, target));
        require(ground.isEmpty() || drillGrounds.getOrDefault(ground, new Doc()).integer("value") == 0);
        require(method != JOIN || rallies().find(params.text("team")) != null);
        return target;
    }

    /** And loads what it takes along. */
    private void payFor(March march, Doc params, Doc target)
    {
        int method = params.integer("type");
        if (isFlight(method))
        {
            march.dragon = params.text("my_dragon");
            Goods load = feature(Dragons.class).send(march.dragon, target.text("uid"));
            if (method == DRAGON_GIFT)
            {
                pay(load);
            }
            else
            {
                march.load = load;
            }
        }
        else if (method == SCOUT)
        {
            pay(Goods.of(Goods.WOOD, TileDetails.scoutCost(target)));
        }
        else if (carriesGoods(method))
        {
            Goods sent = goodsIn(params.list("res"));
            march.order = goodsIn(params.list("retrieveRes"));
            feature(AllianceStores.class).requireStored(march.order);
            pay(sent);
            feature(AllianceStores.class).takeOut(march.order);
            march.load = sent;
        }
        else
        {
            Doc prey = method == JOIN ? map().tile(rallies().find(params.text("team")).integer("targetId")) : target;
            if (method == HUNT || prey.integer("t") == WorldMap.BOSS)
            {
                feature(Stamina.class).spend(staminaFor(prey));
                march.prey = prey.copy();
            }
        }
    }

    private Doc describeWay(March march, Doc params, Doc target)
    {
        int kind = target.integer("t");
        Doc told = Doc.of("uuid", newUuid("march"), "mType", params.integer("type"), "sType", OUTBOUND, "oType", 0,
                          "tType", kind == WorldMap.EMPTY ? WorldMap.CAMP : kind, "tali", target.text("ai"),
                          "sp", city(), "dp", target.integer("i"), "st", now(), "et", now() + march.wayTime,
                          "mt", march.wayTime, "color", CLOTH, "ouid", uid(),
                          "school_uuid", groundOf(params));
        return told.setAll(owner());
    }

    /** The game names one for each march, but carts take no soldiers from it. */
    private static String groundOf(Doc params)
    {
        return takesSoldiers(params.integer("type")) ? params.text("school_uuid") : "";
    }

    private static boolean takesSoldiers(int method)
    {
        return method != SCOUT && !carriesGoods(method) && !isFlight(method);
    }

    /** They lead to an ally's city. */
    private static boolean helpsAlly(int method)
    {
        return method == TRADE || method == REINFORCE;
    }

    private static boolean isFlight(int method)
    {
        return method == DRAGON_RAID || method == DRAGON_GIFT;
    }

    private static boolean carriesGoods(int method)
    {
        return method == TRADE || method == STORE;
    }

    private static Goods goodsIn(List<Doc> list)
    {
        return list.stream().map(one -> Goods.of(one.integer("t"), one.number("v"))).reduce(Goods.NONE, Goods::and);
    }

    // In a rally

    /** It waits in the leader's city until the rally sets out. */
    private void gather(March march, long called, long start, long wayTime, String rally)
    {
        march.wayTime = wayTime;
        march.told.setAll(Doc.of("sType", STAYING, "team", rally, "tct", called, "st", start, "et", start + wayTime, "mt", wayTime));
        plan(march, start, () -> setOut(march));
    }

    private void setOut(March march)
    {
        march.told.setAll(Doc.of("mType", RALLY, "sType", OUTBOUND));
        planEndOfWay(march);
        push("push.world.march", march.describe());
    }

    private void reachLeader(March march)
    {
        Doc rally = rallies().find(march.told.text("team"));
        if (rally == null)
        {
            turnHome(march, march.wayTime);
            Doc refund = march.prey == null ? new Doc() : feature(Stamina.class).change(staminaFor(march.prey));
            push("push.world.march.fail", march.describe().setAll(refund));
            return;
        }
        long start = rally.number("waitTime");
        gather(march, rally.number("createTime"), start, rally.number("marchTime") - start, rally.text("teamId"));
        push("push.world.march.win", march.describe());
        march.told.setAll(Doc.of("sp", rally.integer("attackId"), "dp", rally.integer("targetId"),
                                 "tType", rally.integer("targetType")));
    }

    /** True when it has waited there: it has no way back from the target. */
    private boolean leaveRally(March march)
    {
        String rally = march.told.text("team");
        rallies().leave(rally, march.told.text("uuid"));
        return !rally.isEmpty() && march.told.integer("sType") == STAYING;
    }

    /** It need not stand on the map. */
    private boolean isCityOfAlly(int point)
    {
        Alliances alliances = feature(Alliances.class);
        Doc tile = map().tile(point);
        return isMember() && point != city() &&
            (tile.integer("t") == WorldMap.CITY && tile.text("ai").equals(alliances.own().text("uid")) ||
             alliances.members().stream().anyMatch(ally -> ally.integer("pointId") == point));
    }

    /** A field in which somebody else gathers. */
    private boolean isHeld(Doc target)
    {
        return target.integer("t") == WorldMap.FIELD && feature(Foragers.class).at(target.integer("i")) != null;
    }

    private boolean isOpenTo(int method, Doc target)
    {
        String alliance = user().text("allianceId");
        if (method == JOIN)
        {
            return !alliance.isEmpty(); // the rally knows its leader
        }
        return switch (target.integer("t"))
        {
            case WorldMap.EMPTY -> method == ORDINARY && terrain().isOpen(target.integer("i"));
            case WorldMap.FIELD -> isHeld(target)
                ? (method == ORDINARY || method == SCOUT) && !feature(OthersMarches.class).isOfAlly(target)
                : method == ORDINARY && target.text("o").isEmpty();
            case WorldMap.MONSTER -> method == HUNT;
            case WorldMap.BOSS -> method == HUNT || method == RALLY;
            case WorldMap.CITY -> isFlight(method) ? target.integer("i") != city() : (method == ORDINARY || method == SCOUT || method == RALLY) && target.integer("i") != city()
                && target.number("pt") * 1000 <= now() && (alliance.isEmpty() || !alliance.equals(target.text("ai")));
            default -> switch (method)
            {
                case ORDINARY -> territories().takesTroops(target) || territories().isEnemyStronghold(target);
                case SCOUT -> territories().isEnemyStronghold(target);
                case STORE -> territories().isOwn(target) && Territories.Kind.of(target) == Territories.Kind.WAREHOUSE;
                default -> false;
            };
        };
    }

    private Troops muster(Doc counts)
    {
        Troops troops = new Troops();
        for (String id : counts.keySet())
        {
            long num = counts.number(id);
            require(num >= 0 && num <= feature(Training.class).soldiers(id).number("free"));
            if (num > 0)
            {
                troops.add(row(id), num);
            }
        }
        require(troops.count() > 0);
        return troops;
    }

    private void moveSoldiers(Troops troops, String from, String to)
    {
        for (Troops.Company company : troops.companies)
        {
            Doc kind = feature(Training.class).soldiers(company.kind.text("id"));
            kind.add(from, -company.num);
            kind.add(to, company.num);
        }
    }

    private long staminaFor(Doc monster)
    {
        long own = row(monster.text("t1")).number("usePower");
        boolean isBoss = monster.integer("t") == WorldMap.BOSS;
        return own > 0 && !isBoss ? own : player().doc("dataConfig").number(isBoss ? "boss_decr" : "monster_decr");
    }

    /** As the game reckons it, between the nearest tiles of the two. The zone round the throne is no slower here. */
    private long wayTime(Troops troops, int method, Doc target)
    {
        int to = target.integer("i");
        boolean isLarge = WorldMap.isLarge(target);
        double tiles = Math.hypot(gap(WorldMap.xOf(city()), WorldMap.xOf(to), isLarge),
                                  gap(WorldMap.yOf(city()), WorldMap.yOf(to), isLarge));
        Doc factors = config("world_marchtime");
        double way = Math.pow(tiles, factors.real("k1"));
        if (carriesGoods(method))
        {
            return Math.max((long) (way * factors.real("k4") / (1 + effect(TRADE_SPEED) / 100) * 1000), SHORTEST_WAY);
        }
        int speed = takesSoldiers(method) ? troops.speed() : SCOUT_SPEED;
        if (target.integer("t") == WorldMap.MONSTER)
        {
            speed = (int) (speed * HUNT_HASTE);
        }
        double seconds = way * factors.real("k2") / speed / (1 + effect(MARCH_SPEED) / 100);
        return Math.max((long) (seconds * 1000), SHORTEST_WAY);
    }

    /** Along one axis. What is large also covers the tile before its own, and the city is. */
    private static int gap(int city, int target, boolean isLarge)
    {
        return Math.max(0, target > city ? target - city - (isLarge ? 1 : 0) : city - 1 - target);
    }

    private Doc owner()
    {
        return Doc.of("o", user().text("name"), "asn", isMember() ? player().doc("alliance").text("abbr") : "");
    }

    /** A drill ground names those that it has sent. */
    private void tellTroops(Doc building)
    {
        Doc ground = drillGrounds.getOrDefault(building.text("uuid"), new Doc());
        building.set("putId", ground.integer("value") == 1 ? ground.text("uuid") : "");
    }

    private void tellGround(March march, int isOut)
    {
        String ground = march.told.text("school_uuid");
        if (!ground.isEmpty())
        {
            drillGrounds.put(ground, Doc.of("uuid", ground, "value", isOut));
            push("push.school.march.update", drillGrounds.get(ground));
        }
    }

    // At the target

    private void arrive(March march)
    {
        int method = march.told.integer("mType");
        if (method == JOIN)
        {
            reachLeader(march);
            return;
        }
        if (method == TRADE)
        {
            march.load = isCityOfAlly(march.told.integer("dp")) ? Goods.NONE : march.load;
            sendHome(march);
            return;
        }
        if (method == REINFORCE && isCityOfAlly(march.told.integer("dp")))
        {
            march.told.set("sType", STAYING);
            push("push.world.march.win", march.describe());
            return;
        }
        Doc target = territories().asTarget(map().tile(march.told.integer("dp")));
        int kind = target.integer("t");
        if (method == RALLY)
        {
            march.wayTime = wayTime(march.troops, method, target); // he goes home alone, and not to the leader
        }
        boolean isAsExpected = march.told.integer("tType") == (kind == WorldMap.EMPTY ? WorldMap.CAMP : kind);
        boolean isTaken = method == ORDINARY && isHeld(target) && !march.drivesOff;
        if (!isAsExpected || isTaken || !isOpenTo(method, target))
        {
            turnHome(march, march.wayTime);
            push("push.world.march.fail", march.describe().setAll(march.prey == null ? new Doc() : miss(march.prey)));
        }
        else if (method == STORE)
        {
            feature(AllianceStores.class).putIn(march.load);
            march.load = march.order;
            march.order = Goods.NONE;
            sendHome(march);
        }
        else if (method == SCOUT)
        {
            feature(Battles.class).scout(target);
            sendHome(march);
        }
        else if (isFlight(method))
        {
            sendHome(march);
        }
        else if ((kind == WorldMap.FIELD && !isHeld(target)) || kind == WorldMap.EMPTY || territories().isOwn(target))
        {
            stay(march, target);
        }
        else
        {
            fight(march, target);
        }
    }

    /** Somebody else was there before: what has cost no fight costs no stamina. */
    private Doc miss(Doc prey)
    {
        feature(Battles.class).reportMiss(prey);
        return feature(Stamina.class).change(staminaFor(prey));
    }

    private void fight(March march, Doc target)
    {
        Battles battles = feature(Battles.class);
        Doc dragon = feature(Dragons.class).find(march.dragon);
        List<Battles.Army> side = battles.withDragon(rallies().sideOf(march.told, march.troops), dragon);
        boolean isStronghold = Territories.Kind.of(target) != null;
        if (target.integer("t") == WorldMap.CITY)
        {
            feature(Attacks.class).provoke(target);
        }
        boolean isField = target.integer("t") == WorldMap.FIELD;
        Battles.Outcome outcome = isStronghold || isField || target.integer("t") == WorldMap.CITY
            ? battles.attack(side, target) : battles.hunt(side, target);
        if (!march.dragon.isEmpty())
        {
            double lost = march.troops.lost();
            feature(Dragons.class).wound(march.dragon, lost / (march.troops.count() + lost)); // like its soldiers
        }
        if (isField && outcome.won())
        {
            feature(Foragers.class).leave(target.integer("i"));
            stay(march, map().tile(target.integer("i")));
            return;
        }
        if (isStronghold && outcome.won())
        {
            territories().damage(target.integer("i"));
        }
        if (target.integer("t") != WorldMap.MONSTER)
        {
            rallies().report(march.told.text("team"), target, outcome.won());
        }
        march.load = outcome.loot();
        turnHome(march, march.wayTime);
        push(outcome.won() ? "push.world.march.win" : "push.world.march.fail",
             march.describe().setAll(outcome.told()).set("army", march.troops.byClass(true)));
        if (isStronghold && outcome.won())
        {
            push("push.world.march.retreat", march.describe()); // whoever wins there would stay
        }
    }

    private void stay(March march, Doc target)
    {
        march.told.set("sType", STAYING);
        if (Territories.Kind.of(target) != null)
        {
            if (territories().reserveOf(target) > 0)
            {
                beginGathering(march, territories().reserveOf(target));
            }
            push("push.world.march.win", march.describe());
            territories().garrisonChanged(target.integer("i"));
            return;
        }
        if (target.integer("t") == WorldMap.FIELD)
        {
            beginGathering(march, target.number("v"));
        }
        else
        {
            target.set("t", WorldMap.CAMP).set("t1", march.told.text("uuid"));
        }
        map().put(target.setAll(owner()));
        Doc treasure = feature(TreasureMaps.class).beginDig(target.integer("i"));
        if (treasure.isEmpty())
        {
            push("push.world.march.win", march.describe());
            return;
        }
        march.told.setAll(Doc.of("treasureMapTime", treasure.number("time"), "treasureMapFinishTime", treasure.number("finishtime"),
                                 "color", treasure.integer("color")));
        plan(march, treasure.number("finishtime"), () -> endDig(march));
        push("push.world.march.win", march.describe().set("treasureMap", treasure));
    }

    private void endDig(March march)
    {
        feature(TreasureMaps.class).endDig(march.told.integer("color"));
        turnBack(march);
    }

    private Doc speedUpDig(Doc params)
    {
        March march = found(running.get(params.text("marchid")));
        long left = march.told.number("treasureMapFinishTime") - now();
        if (left > 0)
        {
            pay(goldForTime(Duration.ofMillis(left)));
            march.told.set("treasureMapFinishTime", now());
            plan(march, now(), () -> endDig(march));
        }
        return Doc.of("gold", gold());
    }

    private void beginGathering(March march, long reserve)
    {
        march.gathers = true;
        Doc tile = map().tile(march.told.integer("dp"));
        long amount = Math.min(loadOf(march.troops) / weightAt(tile), reserve);
        march.told.setAll(Doc.of("q", amount, "spd", gatheringSpeed(tile), "sdt", now()));
        planEndOfGathering(march);
    }

    /** Of a unit of what is gathered there. */
    long weightAt(Doc tile)
    {
        return tile.integer("t") == WorldMap.FIELD ? config("resources_weight").number("k" + (tile.integer("t1") + 1)) : 1;
    }

    /** In units a second. */
    private double gatheringSpeed(Doc tile)
    {
        double bonus = effect(GATHERING_SPEED) + territories().bonusAt(tile.integer("i"), GATHERING_SPEED);
        return GATHERED_A_SECOND * (1 + bonus / 100) / weightAt(tile);
    }

    private static boolean isGathering(March march)
    {
        return march.told.has("sdt");
    }

    private long gatheredBy(March march)
    {
        Doc told = march.told;
        long since = told.number(told.has("changeCollectSpdTime") ? "changeCollectSpdTime" : "sdt");
        long amount = told.number("collected") + (long) ((now() - since) * told.real("spd") / 1000);
        return Math.min(told.number("q"), amount);
    }

    private long endOfGathering(March march)
    {
        double left = march.told.number("q") - gatheredBy(march);
        return now() + (long) Math.ceil(left * 1000 / march.told.real("spd"));
    }

    private void planEndOfGathering(March march)
    {
        plan(march, endOfGathering(march), () -> endGathering(march));
    }

    /** A boost that begins or ends counts for what is left to gather. */
    private void adjustGathering(March march)
    {
        Doc told = march.told;
        double speed = isGathering(march) ? gatheringSpeed(map().tile(told.integer("dp"))) : 0;
        if (speed == 0 || speed == told.real("spd"))
        {
            return;
        }
        told.setAll(Doc.of("collected", gatheredBy(march), "changeCollectSpdTime", now(), "spd", speed));
        planEndOfGathering(march);
        push("push.world.res.spd", told.pick(GATHERING.toArray(String[]::new)).set("uuid", told.text("uuid")));
    }

    private void endGathering(March march)
    {
        boolean isUsedUp = leave(march);
        turnHome(march, march.wayTime);
        push("push.world.march", isUsedUp ? march.describe().set("empty", 1) : march.describe());
    }

    /** Takes along what it has gathered. True when nothing is left on the tile. */
    private boolean leave(March march)
    {
        Doc told = march.told;
        if (told.integer("mType") == REINFORCE)
        {
            return false; // the city is its owner's
        }
        Doc tile = map().tile(told.integer("dp"));
        long amount = gatheredBy(march);
        if (Territories.Kind.of(tile) != null)
        {
            if (isGathering(march))
            {
                march.load = territories().mine(tile.integer("i"), amount);
                march.report = gathered(march.load, ALLIANCES_MINE, tile);
            }
            told.keySet().removeAll(AT_WORK);
            after(Duration.ZERO, () -> territories().garrisonChanged(tile.integer("i")));
            return false;
        }
        if (tile.integer("t") == WorldMap.FIELD)
        {
            march.load = Goods.of(tile.integer("t1"), amount);
            march.report = gathered(march.load, tile.integer("l"), tile);
            told.keySet().removeAll(AT_WORK);
            tile.keySet().removeAll(owner().keySet());
            if (tile.add("v", -amount) > 0)
            {
                map().put(tile);
                return false;
            }
        }
        map().clear(tile.integer("i"));
        return true;
    }

    /** Without a "reward" it tells that there was nothing. */
    private static Doc gathered(Goods load, int level, Doc tile)
    {
        Doc report = Doc.of("type", Mails.GATHERING, "level", level, "pointId", tile.integer("i"));
        return load.parts().isEmpty() ? report : report.set("reward", Battles.listed(load));
    }

    // The way home

    private void sendHome(March march)
    {
        turnHome(march, march.wayTime);
        push("push.world.march", march.describe());
    }

    private void turnHome(March march, long time)
    {
        Doc told = march.told;
        told.keySet().removeAll(DIGGING);
        told.setAll(Doc.of("sType", RETURNING, "sp", told.integer("dp"), "dp", city(), "st", now(), "et", now() + time,
                           "mt", time));
        feature(AllianceStores.class).putBack(march.order);
        march.order = Goods.NONE;
        planEndOfWay(march);
    }

    private void comeHome(March march)
    {
        running.remove(march.told.text("uuid"));
        atHome.put(march.told.text("uuid"), march);
        moveSoldiers(march.troops, "march", "free");
        tellGround(march, 0);
        if (!march.dragon.isEmpty())
        {
            feature(Dragons.class).setMarch(march.dragon, "");
        }
        if (!march.load.parts().isEmpty())
        {
            grant(march.load);
            push("push.city.refresh", resources());
            feature(ScoreEvent.class).count(ScoreEvent.LOAD, march.gathers ? 1 : 0);
        }
        if (march.report != null)
        {
            feature(Mails.class).deliver(march.report);
        }
    }

    /** Of the player's own, or his part in an ally's rally, which the game turns and speeds up under its leader's march. */
    private March ownIn(String uuid)
    {
        return running.containsKey(uuid) ? running.get(uuid) : inRally(uuid);
    }

    private March inRally(String team)
    {
        return found(running.values().stream()
                         .filter(march -> !team.isEmpty() && march.told.text("team").equals(team)).findFirst().orElse(null));
    }

    private Doc speedUp(Doc params)
    {
        if (atHome.containsKey(params.text("uuid"))) // the game was still playing its fight
        {
            after(Duration.ZERO, () -> push("push.world.march.spd", params.pick("uuid").set("et", now())));
            throw new Refusal(Refusal.IMPOSSIBLE);
        }
        int item = feature(Items.class).byUuid(params.text("itemUUid")).integer("itemId");
        long saved = Items.timeSavedBy(row(item)).toMillis();
        if (rallies().isAllyOnHisWay(params.text("uuid")))
        {
            feature(Items.class).spend(item, 1);
            rallies().hastenAlly(params.text("uuid"), saved);
            return params.pick("uuid");
        }
        March march = ownIn(params.text("uuid"));
        require(march.told.integer("sType") != STAYING);
        feature(Items.class).spend(item, 1);
        march.told.set("et", Math.max(march.told.number("et") - saved, now()));
        planEndOfWay(march);
        push("push.world.march.spd", march.told.pick("uuid", "et"));
        rallies().hasten(march.told);
        if (march.told.integer("mType") == RALLY)
        {
            feature(OthersMarches.class).hasten(march.told.text("team"), saved); // if an ally leads it
        }
        return march.told.pick("uuid");
    }

    /** From its way it takes as long as it has come, and an item that the game names for that is used up. */
    Doc recall(Doc params)
    {
        String uuid = params.text("uuid");
        String item = params.text("itemUUid");
        int state = atHome.containsKey(uuid) ? RETURNING : ownIn(uuid).told.integer("sType");
        boolean isOnWay = state == OUTBOUND || state == STAYING && feature(OthersMarches.class).isOnWay(uuid);
        if (!item.isEmpty() && isOnWay)
        {
            feature(Items.class).spend(feature(Items.class).byUuid(item).integer("itemId"), 1);
        }
        else if (!item.isEmpty()) // it was not needed
        {
            Doc kept = feature(Items.class).byUuid(item);
            after(Duration.ZERO, () -> push("push.item.add", kept.pick("itemId", "count", "uuid")));
        }
        if (state == RETURNING)
        {
            return params.pick("uuid");
        }
        March march = ownIn(uuid);
        Doc told = march.told;
        turnBack(march);
        feature(OthersMarches.class).callBack(uuid); // an ally's rally turns as a whole
        return told.pick("uuid");
    }

    /** Whether there were any that are not on their way home already. */
    boolean recallAll()
    {
        List<March> away = running.values().stream().filter(march -> march.told.integer("sType") != RETURNING).toList();
        away.forEach(this::turnBack);
        return !away.isEmpty();
    }

    /** At once: his city leaves the kingdom. */
    void bringHome()
    {
        for (March march : List.copyOf(running.values()))
        {
            int place = march.told.integer("dp");
            if (!leaveRally(march) && march.told.integer("sType") == STAYING)
            {
                leave(march);
            }
            march.plans++;
            comeHome(march);
            territories().garrisonChanged(place);
        }
    }

    /** Out of the rallies and the buildings of an alliance that is no longer his. */
    private void recallFromAllies()
    {
        List.copyOf(running.values()).stream()
            .filter(march -> march.told.integer("sType") != RETURNING)
            .filter(march -> !march.told.text("team").isEmpty() || march.told.integer("mType") == REINFORCE ||
                             (Territories.Kind.of(map().tile(march.told.integer("dp"))) != null && !march.attacks))
            .forEach(this::turnBack);
    }

    /** Out of the city of somebody who is no ally any more. */
    void recallFromCity(int point)
    {
        List.copyOf(running.values()).stream()
            .filter(march -> march.told.integer("mType") == REINFORCE && march.told.integer("dp") == point)
            .filter(march -> march.told.integer("sType") != RETURNING)
            .forEach(this::turnBack);
    }

    private void turnBack(March march)
    {
        Doc told = march.told;
        boolean waits = leaveRally(march);
        boolean stays = told.integer("sType") == STAYING;
        if (stays && !waits)
        {
            leave(march);
        }
        turnHome(march, waits ? SHORTEST_WAY : stays ? march.wayTime : now() - told.number("st"));
        // The game places a march by its times, so they are those of the whole way, of which the end is left.
        told.set("st", Math.min(told.number("et") - march.wayTime, now())).set("mt", march.wayTime);
        push("push.world.march.retreat", march.describe());
    }
}
