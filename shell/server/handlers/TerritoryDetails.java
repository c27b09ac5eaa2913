package server.handlers;

import java.util.ArrayList;
import java.util.HashMap;
import java.util.HashSet;
import java.util.List;
import java.util.Map;
import java.util.Set;
import java.util.function.BiConsumer;
import java.util.stream.IntStream;
import java.util.stream.Stream;
import server.Doc;
import server.Troops;

/** What the popups of the alliances' buildings ask: who is in them, and whom a turret has shot. */
public final class TerritoryDetails extends MapFeature
{
    private static final int ALLIES = 2; // in a building that has troops, each with so many soldiers:
    private static final int HELP = 1200;
    private static final String FOOT = "107000";
    private static final String ARCHERS = "107200";

    private static final double SHOT = 0.05; // of an army, by each turret

    private final Map<String, List<Doc>> shot = new HashMap<>(); // armies, by the turret's uid
    private final Set<String> sentHome = new HashSet<>(); // marches of allies
    private final List<BiConsumer<Doc, Doc>> hooks = new ArrayList<>();

    @Override
    protected void register()
    {
        on("territory.detail", params -> detail(map().tile(params.integer("point"))));
        on("world.march.member.retreat", params -> {
            require(feature(Alliances.class).isManager());
            sentHome.add(params.text("uuid"));
            return new Doc();
        });
    }

    /** Adds to each detail; it gets what stands on the tile, and the reply. */
    public void onDetail(BiConsumer<Doc, Doc> complete)
    {
        hooks.add(complete);
    }

    private Doc detail(Doc thing)
    {
        Territories.Kind kind = found(Territories.Kind.of(thing));
        Doc told = feature(Territories.class).detail(thing);
        Doc reply = told.pick("maxSoldier").setAll(told.doc("territory"));
        reply.set("buildingSpd", reply.has("speed") ? reply.real("speed") : reply.real("buildingSpd"));
        List<Doc> army = armyIn(thing, kind);
        long troops = feature(Territories.class).isEnemyStronghold(thing)
            ? feature(Battles.class).garrisonOf(feature(Territories.class).asTarget(thing)).count() // whom an attack will meet
            : army.stream().mapToLong(one -> one.number("totalTroops")).sum();
        reply.set("army", army).set("alreadySoldier", troops);
        if (!army.isEmpty())
        {
            reply.set("owner", army.get(0).pick("uid", "name", "pic", "allianceId").set("abbr", reply.text("allianceAbbr")));
        }
        if (kind == Territories.Kind.TURRET && reply.integer("stat") == Territories.READY)
        {
            Stream<Doc> earlier = feature(Territories.class).hasFought(thing) ? kills().stream() : Stream.empty();
            reply.set("kill", Stream.concat(shotBy(thing).stream(), earlier).toList());
        }
        hooks.forEach(hook -> hook.accept(thing, reply));
        return reply;
    }

    /** The player's troops, and in a building where something is done those of allies. */
    private List<Doc> armyIn(Doc thing, Territories.Kind kind)
    {
        if (!feature(Territories.class).isOwn(thing))
        {
            return List.of();
        }
        int point = thing.integer("i");
        int state = thing.integer(kind.keys + "stat");
        boolean hasAllies = state == Territories.BUILDING || state == Territories.GARRISONED || state == Territories.REPAIRING;
        Alliances alliances = feature(Alliances.class);
        Stream<Doc> allies = alliances.allies().stream()
            .limit(hasAllies ? ALLIES : 0)
            .map(ally -> Rallies.member(ally, "garrison-" + point + "-" + ally.text("uid"),
                                        new Troops().add(row(FOOT), HELP).add(row(ARCHERS), HELP / 2), 0, 0))
            .filter(member -> !sentHome.contains(member.text("uuid")));
        return Stream.concat(feature(Marches.class).membersAt(point).stream(), allies)
            .map(member -> member.set("allianceId", alliances.own().text("uid")))
            .toList();
    }

    private List<Doc> shotBy(Doc turret)
    {
        return shot.computeIfAbsent(turret.text("ttuid"), uid -> new ArrayList<>());
    }

    /**
     * An enemy's armies have come to their target. If it is the alliance's, they have lost soldiers to each of its turrets on
     * their way; on others the map shows no arrows.
     */
    void shootAt(Doc march, List<Battles.Army> armies)
    {
        if (!march.text("tali").equals(user().text("allianceId")))
        {
            return;
        }
        for (Doc turret : feature(Territories.class).turrets())
        {
            if (passes(march, turret.integer("i")))
            {
                armies.forEach(army -> shoot(army, shotBy(turret)));
            }
        }
    }

    /** As near as the map has it shoot. */
    private boolean passes(Doc march, int turret)
    {
        int reach = config("alliance_territory").integer("k11") / 2 * 2 - 2;
        int x = WorldMap.xOf(march.integer("sp"));
        int y = WorldMap.yOf(march.integer("sp"));
        int across = WorldMap.xOf(march.integer("dp")) - x;
        int up = WorldMap.yOf(march.integer("dp")) - y;
        int steps = Math.max(1, Math.max(Math.abs(across), Math.abs(up)));
        return IntStream.rangeClosed(0, steps).anyMatch(
            step -> Math.abs(x + Math.round((double) across * step / steps) - WorldMap.xOf(turret)) <= reach &&
                        Math.abs(y + Math.round((double) up * step / steps) - WorldMap.yOf(turret)) <= reach);
    }

    private static void shoot(Battles.Army army, List<Doc> fallen)
    {
        army.troops().lose(SHOT);
        if (army.troops().lost() == 0)
        {
            return;
        }
        String uid = army.lord().text("uid");
        Doc record = fallen.stream().filter(one -> one.text("uid").equals(uid)).findFirst().orElseGet(() ->
        {
            Doc added = army.lord().pick("uid", "name", "pic", "picVer");
            fallen.add(0, added);
            return added;
        });
        army.troops().companies.stream().filter(company -> company.lost > 0)
            .forEach(company -> record.doc("dead").add(company.kind.text("id"), company.lost));
    }

    private static List<Doc> kills()
    {
        return List.of(Doc.of("uid", "2000101", "name", "Hakon", "pic", "g015", "picVer", 0, "dead",
                              Doc.of(FOOT, 1200, ARCHERS, 340, "107100", 75)),
                       Doc.of("uid", "2000301", "name", "Odile", "pic", "", "picVer", 0, "dead", Doc.of(FOOT, 35)));
    }
}
