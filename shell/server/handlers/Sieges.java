package server.handlers;

import java.time.Duration;
import server.Doc;
import server.Feature;

/** The monsters that besiege the alliance once its leaders call them, and the boss that it can rally against. */
public final class Sieges extends Feature
{
    private static final int LEADING_RANK = 4;
    private static final Duration ROUND = Duration.ofMinutes(5);
    private static final int ROUNDS = 6;
    private static final Duration COUNTING = Duration.ofMinutes(5); // until the rewards
    private static final int HELD_OUT = 2;

    private long calledAt;
    private Doc content;

    @Override
    protected void register()
    {
        onNewPlayer(() -> content = data("sieges"));
        on("monster.siege.activity.info", params -> describe());
        on("monster.siege.reward.info", params -> Doc.of("msReward", content.doc("rewards")));
        on("monster.siege.start", params -> call());
        on("get.act.boss.point", params -> Doc.of("id", placeOf(WorldMap.BOSS)));
    }

    private Doc event()
    {
        return found(player().find("activity", "id", content.text("event")));
    }

    private int placeOf(int kind)
    {
        Doc place = found(data("world").find("landmarks", "t", kind));
        return WorldMap.indexOf(place.integer("x"), place.integer("y"));
    }

    private Doc call()
    {
        require(feature(Alliances.class).isMember() && player().doc("alliance").integer("rank") >= LEADING_RANK);
        require(calledAt == 0 && now() >= event().number("startTime") && now() < event().number("endTime"));
        calledAt = now();
        return Doc.of("pointId", placeOf(WorldMap.MONSTER_CAMP));
    }

    private Doc describe()
    {
        Doc siege = Doc.of("activityST", event().number("startTime"), "activityET", event().number("endTime"));
        if (calledAt == 0)
        {
            return siege.set("siegeST", 0);
        }
        long end = calledAt + ROUND.toMillis() * ROUNDS;
        int round = (int) Math.min(ROUNDS, 1 + (now() - calledAt) / ROUND.toMillis());
        int camp = placeOf(WorldMap.MONSTER_CAMP);
        siege.set("siegeST", calledAt).set("siegeET", end).set("rewardTime", end + COUNTING.toMillis());
        siege.set("round", round).set("nextRoundTime", round < ROUNDS ? calledAt + ROUND.toMillis() * round : 0);
        siege.set("x", WorldMap.xOf(camp)).set("y", WorldMap.yOf(camp)).set("userState", HELD_OUT);
        siege.set("userKill", 40 * round).set("userRank", 12).set("allKill", 900 * round).set("allRank", 3);
        return siege.set("monsterInfo", content.list("monsters").stream().map(
            monster -> monster.copy().set("count", monster.integer("count") * round)).toList());
    }
}
