package server.handlers;

import java.time.Instant;
import java.time.ZoneId;
import java.time.ZonedDateTime;
import java.time.format.DateTimeFormatter;
import java.time.temporal.ChronoUnit;
import java.util.HashSet;
import java.util.List;
import java.util.Set;
import server.Doc;
import server.Feature;

/** The dragon battle of the player's alliance: its application, its fighters and its opponent. */
public final class DragonBattles extends Feature
{
    private static final int OPEN = 1; // for applications
    private static final int APPLIED = 2;

    private Doc content;
    private long applyEnd;
    private Doc room; // for which the alliance has applied
    private final Set<String> fighters = new HashSet<>();

    @Override
    protected void register()
    {
        onNewPlayer(this::beginRound);
        onMembership(() -> {
            room = null;
            fighters.clear();
        });
        on("dragon.battle.info", params -> info());
        on("dragon.battle.apply.info", params -> content.pick("rooms"));
        on("dragon.battle.apply", this::apply);
        on("dragon.battle.alliance.info", params -> {
            List<Doc> members = feature(Alliances.class).members();
            forgetFormerMembers();
            return Doc.of("list", members.stream().map(this::fighter).toList(), "fightNum", fighters.size(),
                          "maxFightNum", content.integer("mostFighters"));
        });
        on("dragon.battle.alliance.play", this::choose);
        on("dragon.battle.rank", params -> new Doc());
        on("dragon.battle.leave", params -> leave());
    }

    /**
     * New times to apply for, all on this date, as the game shows today's. The first half of what is left of the day is for
     * the applications.
     */
    private void beginRound()
    {
        room = null;
        content = data("dragonBattle");
        long midnight = atHome(now()).truncatedTo(ChronoUnit.DAYS).plusDays(1).toInstant().toEpochMilli();
        applyEnd = (now() + midnight) / 2;
        List<Doc> rooms = content.list("rooms");
        long length = (midnight - applyEnd) / rooms.size();
        long begin = applyEnd;
        for (Doc offered : rooms)
        {
            offered.setAll(Doc.of("begin", begin, "beginTime", clock(begin), "endtime", clock(begin + length)));
            begin += length;
        }
        at(midnight, this::beginRound);
    }

    private static ZonedDateTime atHome(long time)
    {
        return Instant.ofEpochMilli(time).atZone(ZoneId.systemDefault());
    }

    private static String clock(long time)
    {
        return DateTimeFormatter.ofPattern("HH:mm").format(atHome(time));
    }

    private Doc info()
    {
        Doc battle = room != null ? room : content.list("rooms").get(0);
        Doc info = Doc.of("fightBeginTime", battle.number("begin"), "applyEndTime", applyEnd);
        if (isMember() && room != null)
        {
            return info.setAll(Doc.of("state", APPLIED, "teamApplyState", 1, "enemy", content.doc("enemy")));
        }
        return info.setAll(Doc.of("state", isMember() && now() < applyEnd ? OPEN : 0, "teamApplyState", 0));
    }

    private void requireManager()
    {
        require(feature(Alliances.class).isManager(), "115272");
    }

    private Doc apply(Doc params)
    {
        requireManager();
        require(room == null, "dragonBattleTaken");
        require(now() < applyEnd);
        room = found(content.find("rooms", "index", params.integer("index")));
        room.add("num", 1);
        return Doc.of("state", 0);
    }

    /** The alliance may apply again. */
    private Doc leave()
    {
        if (room != null)
        {
            requireManager();
            room.add("num", -1);
            room = null;
        }
        return new Doc();
    }

    private void forgetFormerMembers()
    {
        fighters.retainAll(feature(Alliances.class).members().stream().map(member -> member.text("uid")).toList());
    }

    private Doc fighter(Doc member)
    {
        return member.pick("uid", "name", "rank", "power")
            .set("fight", fighters.contains(member.text("uid")) ? 1 : 0);
    }

    private Doc choose(Doc params)
    {
        requireManager();
        String uid = feature(Alliances.class).member(params.text("uid")).text("uid");
        if (params.integer("state") == 0)
        {
            fighters.remove(uid);
        }
        else
        {
            forgetFormerMembers();
            require(fighters.contains(uid) || fighters.size() < content.integer("mostFighters"), "fightersFull");
            fighters.add(uid);
        }
        return Doc.of("code", 0);
    }
}
