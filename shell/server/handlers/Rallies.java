package server.handlers;

import java.time.Duration;
import java.util.ArrayList;
import java.util.HashSet;
import java.util.LinkedHashMap;
import java.util.List;
import java.util.Map;
import java.util.Set;
import server.Doc;
import server.Feature;
import server.Goods;
import server.Json;
import server.Troops;

/**
 * The rallies of the player's alliance, his own and those that an ally calls, and the bulletin of past battles.
 * A rally is written as the game lists it, and has the name of its leader's march.
 */
public final class Rallies extends Feature
{
    private static final int RALLY = 4; // as a march
    private static final int HALL = 407000;
    private static final int MORE_ROOM = 144;
    private static final int ROOM = 50_000; // soldiers, at an ally's
    private static final int HELPERS = 2;   // allies who come to the player's rally, each with so many soldiers:
    private static final int HELP = 1500;
    private static final String HELPING_KIND = "107000";
    private static final int ON_PLAYER = 1; // kinds of battles
    private static final int ON_BOSS = 6;
    private static final Duration GATHERING = Duration.ofMinutes(10); // of an ally's rally, and then its way:
    private static final Duration WAY = Duration.ofMinutes(2);
    private static final Duration COMING = Duration.ofSeconds(30);

    private final Map<String, Doc> teams = new LinkedHashMap<>();
    private final Set<String> cancelled = new HashSet<>(); // of the player's, by their names
    private int told; // of their number
    private final List<Doc> battles = new ArrayList<>(); // the latest first

    @Override
    protected void register()
    {
        onNewPlayer(() -> battles.addAll(data("alliance").doc("rallies").list("battles")));
        on("alliance.team.ls", params -> {
            require(isMember());
            callAsAlly();
            return Doc.of("list", teams.values().stream().map(this::describe).toList());
        });
        on("alliance.team.cancel", params -> {
            String id = params.text("teamUid");
            if (!cancelled.contains(id))
            {
                require(rally(id).text("attackUid").equals(uid()));
                feature(Marches.class).recall(Doc.of("uuid", id));
                cancelled.add(id);
            }
            return new Doc();
        });
        on("al.fight.bulletin", params -> {
            require(isMember());
            int start = Math.min(params.integer("start"), battles.size());
            int end = Math.max(start, Math.min(params.integer("end"), battles.size()));
            return Doc.of("result", battles.subList(start, end).stream().map(Json::write).toList());
        });
        onMembership(() -> {
            teams.clear();
            battles.clear();
        });
        onLogIn(data -> {
            if (isMember())
            {
                data.doc("alliance").set("militaryNum", teams.size());
            }
        });
        onChange(() -> {
            if (told != teams.size())
            {
                told = teams.size();
                push("push.alliance.num", Doc.of("t", 0, "n", told));
            }
        });
    }

    private Doc rally(String id)
    {
        return found(teams.get(id));
    }

    private Doc describe(Doc team)
    {
        return isOurs(team) ? team.copy().set("currSoldiers", soldiersIn(team))
                            : team.copy().setAll(feature(AllyDefence.class).describe(team.integer("targetId")));
    }

    private static boolean isOurs(Doc team)
    {
        return team.integer("mySide") == 1;
    }

    private static long soldiersIn(Doc rally)
    {
        return rally.list("member").stream().mapToLong(member -> member.number("totalTroops")).sum();
    }

    /** For so many soldiers more. */
    static long roomIn(Doc rally)
    {
        return rally.number("maxSoldiers") - soldiersIn(rally);
    }

    // For the marches

    /** How long a rally waits by the choice of its leader, in milliseconds; refuses who can call none. */
    long waitBy(int option)
    {
        require(isMember());
        long minutes = config("world_rally").number("k" + option);
        require(option >= 1 && option <= 4 && minutes > 0);
        return Duration.ofMinutes(minutes).toMillis();
    }

    /** The player leads it. */
    Doc call(Doc march, Troops troops, Doc target)
    {
        Doc user = user();
        Doc rally = open(march.text("uuid"), user, march.integer("sp"), target, march.number("st"), march.number("et"));
        rally.set("maxSoldiers", feature(Buildings.class).sumOf(HALL, "para1") + (long) effect(MORE_ROOM));
        rally.list("member").add(member(user, march.text("uuid"), troops, now(), now()));
        feature(Alliances.class).allies().stream()
            .limit(HELPERS)
            .forEach(ally -> after(COMING, () -> help(rally, ally)));
        return describe(rally);
    }

    private void help(Doc rally, Doc ally)
    {
        long soldiers = Math.min(HELP, roomIn(rally));
        if (isGathering(rally) && soldiers > 0)
        {
            Troops troops = new Troops().add(row(HELPING_KIND), soldiers);
            rally.list("member").add(member(ally, newUuid("help"), troops, now(), now() + COMING.toMillis()));
        }
    }

    /** The player's soldiers are on their way to its leader. */
    void join(String id, Doc march, Troops troops)
    {
        find(id).list("member").add(
            member(user(), march.text("uuid"), troops, march.number("st"), march.number("et")));
    }

    /** Null when it no longer waits. */
    Doc find(String id)
    {
        Doc rally = teams.get(id);
        return rally != null && isGathering(rally) ? rally : null;
    }

    private boolean isGathering(Doc rally)
    {
        return isOurs(rally) && teams.get(rally.text("teamId")) == rally && rally.number("waitTime") > now();
    }

    /** An item has brought a march of the player's nearer to its end. */
    void hasten(Doc march)
    {
        Doc rally = teams.get(march.text("team"));
        if (rally == null)
        {
            return;
        }
        long arrival = march.number("et");
        if (march.text("uuid").equals(rally.text("teamId")))
        {
            endAt(rally, arrival);
        }
        else if (isGathering(rally))
        {
            rally.list("member").stream()
                .filter(member -> member.text("uuid").equals(march.text("uuid")))
                .forEach(member -> member.set("arrivalTime", arrival));
            push("push.alliance.march.spd", march.pick("uuid", "et"));
        }
    }

    /** The player's city has moved while his rally gathers, which sets out from there. */
    void follow(Doc march)
    {
        Doc rally = teams.get(march.text("team"));
        endAt(rally.set("attackId", march.integer("sp")), march.number("et"));
    }

    private Doc allyOnHisWay(String march)
    {
        return teams.values().stream().filter(this::isGathering).flatMap(rally -> rally.list("member").stream())
            .filter(member -> member.text("uuid").equals(march) && !member.text("uid").equals(uid()))
            .filter(member -> member.number("arrivalTime") > now())
            .findFirst().orElse(null);
    }

    boolean isAllyOnHisWay(String march)
    {
        return allyOnHisWay(march) != null;
    }

    void hastenAlly(String march, long saved)
    {
        Doc ally = found(allyOnHisWay(march));
        ally.set("arrivalTime", Math.max(ally.number("arrivalTime") - saved, now()));
        push("push.alliance.march.spd", Doc.of("uuid", march, "et", ally.number("arrivalTime")));
    }

    /** With its leader's march the whole rally ends. */
    void leave(String id, String march)
    {
        Doc rally = teams.get(id);
        if (id.equals(march))
        {
            teams.remove(id);
        }
        else if (rally != null)
        {
            rally.list("member").removeIf(member -> member.text("uuid").equals(march));
        }
    }

    /** The player has left for another kingdom. */
    void leaveAll()
    {
        teams.clear();
    }

    /** Who fights beside the player's march: in a rally all who have come in time, its leader first. */
    List<Battles.Army> sideOf(Doc march, Troops troops)
    {
        Doc rally = teams.get(march.text("team"));
        if (rally == null)
        {
            return List.of(new Battles.Army(feature(Battles.class).ownLord(), troops));
        }
        List<Battles.Army> side = new ArrayList<>();
        for (Doc member : rally.list("member"))
        {
            Doc lord = member.pick("uid", "name", "pic", "picVer").set("pointId", rally.integer("attackId"));
            if (member.text("uuid").equals(march.text("uuid")))
            {
                side.add(new Battles.Army(lord, troops));
            }
            else if (!member.text("uid").equals(uid()) && member.number("arrivalTime") <= rally.number("waitTime"))
            {
                side.add(new Battles.Army(lord, new Troops().add(row(HELPING_KIND), member.number("totalTroops"))));
            }
        }
        return side;
    }

    /** With their soldiers; none for what is no rally. */
    List<Doc> membersOf(String id)
    {
        Doc rally = teams.get(id);
        return rally == null ? List.of() : rally.list("member");
    }

    /** A rally's battle or one of the player's own enters the bulletin. */
    void report(String id, Doc target, boolean won)
    {
        if (isMember())
        {
            Doc own = feature(Alliances.class).own();
            Doc rally = teams.get(id);
            String leader = rally == null ? user().text("name") : rally.text("attackName");
            Doc attacker = Doc.of("name", leader, "asn", own.text("abbr"), "aid", own.text("uid"));
            boolean isBoss = target.integer("t") == WorldMap.BOSS;
            if (isBoss)
            {
                attacker.set("monsterId", target.text("t1"));
            }
            Doc defender = Doc.of("name", target.text("o"), "asn", target.text("asn"));
            battles.add(0, Doc.of("time", now(), "win", won ? 0 : 1, "type", isBoss ? ON_BOSS : ON_PLAYER, "att", attacker,
                                  "def", defender));
        }
    }

    /** The alliance sees that they march on the player's city, until they arrive. */
    Doc tellOfMonsters(Doc march, String leader)
    {
        Doc camp = Doc.of("uid", leader, "o", march.text("o"), "i", march.integer("sp"));
        return add(march, camp).set("monsterCount", 1);
    }

    /** Likewise on an ally's. With more than one kind the list leads to the button that sends him help. */
    void tellOfMonsters(Doc march, String leader, List<Doc> kinds)
    {
        tellOfMonsters(march, leader).set("monsterCount", kinds.size()).set("member", kinds);
    }

    /** Likewise of somebody who marches on a member's city; a rally has more armies than his. */
    void tellOfEnemy(Doc march, Doc lord, List<Battles.Army> rallied)
    {
        if (!isMember())
        {
            return;
        }
        Doc team = add(march, lord);
        if (!rallied.isEmpty())
        {
            String id = march.text("uuid");
            team.set("teamId", id).set("waitTime", march.number("st")).set("member", rallied.stream()
                .map(army -> member(army.lord(), id, army.troops(), now(), now())).toList());
        }
    }

    private Doc add(Doc march, Doc attacker)
    {
        String id = march.text("uuid");
        Doc team = Doc.of("uuid", id, "mType", march.integer("mType"), "mySide", 0, "createTime", now(),
                          "marchTime", march.number("et"))
                       .setAll(side("attack", attacker))
                       .setAll(target(feature(WorldMap.class).tile(march.integer("dp"))));
        teams.put(id, team);
        at(march.number("et"), () -> teams.remove(id, team));
        return team;
    }

    private Doc side(String side, Doc city)
    {
        boolean isOwn = city.text("uid").equals(uid());
        return Doc.of(side + "Uid", city.text("uid"), side + "Name", city.text("o"), side + "Pic", city.text("pic"),
                      side + "PicVer", isOwn ? user().integer("picVer") : 0, side + "Id", city.integer("i"),
                      side + "AName", city.text("afn"), side + "AAbbr", city.text("asn"), side + "AIcon", city.text("aic"));
    }

    private Doc target(Doc place)
    {
        // A camp or a throne has no level, and is drawn as the smallest city.
        return side("target", place).set("targetType", place.integer("t"))
            .set("targetCityLevel", Math.max(1, place.integer("l")));
    }

    /** Somebody has attacked a member's city. */
    void reportDefence(Doc enemy, String defenderName, boolean held, Goods loot)
    {
        Doc own = feature(Alliances.class).own();
        Doc attacker = Doc.of("name", enemy.text("o"), "asn", enemy.text("asn"), "aid", enemy.text("ai"),
                              "res", Battles.listed(loot));
        Doc defender = Doc.of("name", defenderName, "asn", own.text("abbr"), "defAID", own.text("uid"));
        battles.add(0, Doc.of("time", now(), "win", held ? 1 : 0, "type", ON_PLAYER, "att", attacker, "def", defender));
    }

    // What a rally is

    private Doc open(String id, Doc leader, int city, Doc target, long start, long arrival)
    {
        Doc own = feature(Alliances.class).own();
        Doc rally = Doc.of("teamId", id, "uuid", id, "mType", RALLY, "mySide", 1, "createTime", now(), "waitTime", start,
                           "maxSoldiers", ROOM, "member", new ArrayList<>(), "reinforce", List.of())
                        .setAll(Doc.of("attackUid", leader.text("uid"), "attackName", leader.text("name"),
                                       "attackPic", leader.text("pic"), "attackPicVer", leader.integer("picVer"),
                                       "attackId", city, "attackAName", own.text("alliancename"),
                                       "attackAAbbr", own.text("abbr"), "attackAIcon", own.text("icon")))
                        .setAll(target(target));
        teams.put(id, rally);
        endAt(rally, arrival);
        return rally;
    }

    /** In place of when it was to end before. */
    private void endAt(Doc rally, long arrival)
    {
        rally.set("marchTime", arrival);
        at(arrival + 1, () ->
        {
            if (rally.number("marchTime") == arrival)
            {
                teams.remove(rally.text("teamId"), rally);
            }
        });
    }

    boolean isTarget(int place)
    {
        return teams.values().stream().anyMatch(team -> team.integer("targetId") == place);
    }

    static Doc member(Doc person, String march, Troops troops, long start, long arrival)
    {
        return person.pick("uid", "name", "pic", "picVer")
            .setAll(Doc.of("uuid", march, "totalTroops", troops.count(), "startTime", start, "arrivalTime", arrival,
                           "soldiers", troops.byKind("armyId", "count"), "generals", List.of(Doc.of("id", 1))));
    }

    // An ally's rally: there is always one to join.

    private void callAsAlly()
    {
        boolean isAnyOpen = teams.values().stream()
            .anyMatch(rally -> isGathering(rally) && !rally.text("attackUid").equals(uid()));
        Doc leader = feature(Alliances.class).allies().stream().findFirst().orElse(null);
        Doc enemy = feature(OthersMarches.class).enemies().stream().findFirst().orElse(null);
        if (isAnyOpen || leader == null || enemy == null)
        {
            return;
        }
        long start = now() + GATHERING.toMillis();
        String id = newUuid("rally");
        Doc rally = open(id, leader, leader.integer("pointId"), enemy, start, start + WAY.toMillis());
        Troops troops = new Troops().add(row(HELPING_KIND), HELP);
        rally.list("member").add(member(leader, id, troops, now(), now()));
        at(start, () -> setOut(rally));
    }

    /** The leader's march carries the others on the map. */
    private void setOut(Doc rally)
    {
        String id = rally.text("teamId");
        if (teams.get(id) != rally)
        {
            return;
        }
        OthersMarches marches = feature(OthersMarches.class);
        Doc leader = Doc.of("i", rally.integer("attackId"), "o", rally.text("attackName"), "uid", rally.text("attackUid"),
                            "asn", rally.text("attackAAbbr"), "ai", user().text("allianceId"));
        Doc army = Doc.of("armId", 0, "total", HELP, "dead", 0);
        marches.send(RALLY, leader, feature(WorldMap.class).tile(rally.integer("targetId")), WAY,
                     Doc.of("uuid", id, "team", id, "army", List.of(army)), marches::sendHome);
    }
}
