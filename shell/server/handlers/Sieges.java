package server.handlers;

import java.time.Duration;
import server.Doc;
import server.Feature;
import server.Goods;

/** The monsters that besiege the alliance once its leaders call them, and the boss that it can rally against. */
public final class Sieges extends Feature
{
    private static final int LEADING_RANK = 4;
    private static final Duration ROUND = Duration.ofMinutes(5);
    private static final int ROUNDS = 6;
    private static final Duration COUNTING = Duration.ofMinutes(5); // until the rewards
    private static final int HELD_OUT = 2;
    private static final int OWN_KILLS = 40; // in each round
    private static final int ALL_KILLS = 900;
    // Texts of the mail with the rewards
    private static final String TITLE = "133003";
    private static final String IN_LIST = "mailSiege";
    private static final String STAGE_REACHED = "133059";
    // News of it
    private static final int ANNOUNCED = 1;
    private static final int NEXT_WAVE = 2;

    private long calledAt;
    private Doc content;

    @Override
    protected void register()
    {
        onNewPlayer(() -> content = data("events").doc("siege"));
        on("monster.siege.activity.info", params -> describe());
        on("monster.siege.reward.info", params -> Doc.of("msReward", content.doc("rewards")));
        on("monster.siege.start", params -> call());
        onMembership(() -> calledAt = 0);
        onLogIn(data -> {
            if (calledAt != 0)
            {
                found(data.find("activity", "id", content.text("event"))).setAll(times());
            }
        });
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
        push("push.monster.attack", times().set("type", ANNOUNCED));
        for (int round = 2; round <= ROUNDS; round++)
        {
            Doc monster = content.list("monsters").get(round % content.list("monsters").size());
            whileCalled(endOfRound(round - 1),
                        () -> push("push.monster.attack", Doc.of("type", NEXT_WAVE, "id", monster.text("monsterId"))));
        }
        whileCalled(endOfRound(ROUNDS) + COUNTING.toMillis(), this::reward);
        return Doc.of("pointId", placeOf(WorldMap.MONSTER_CAMP));
    }

    private Doc times()
    {
        return Doc.of("siegeST", calledAt, "siegeET", endOfRound(ROUNDS));
    }

    private long endOfRound(int round)
    {
        return calledAt + ROUND.toMillis() * round;
    }

    /** Unless the player has left the alliance meanwhile. */
    private void whileCalled(long time, Runnable work)
    {
        long call = calledAt;
        at(time, () -> {
            if (calledAt == call)
            {
                work.run();
            }
        });
    }

    /** For each goal that the player and his alliance have reached. */
    private void reward()
    {
        int stage = 0;
        Goods earned = Goods.NONE;
        for (Doc goal : content.doc("rewards").list("gole"))
        {
            if (goal.integer("memberKill") <= OWN_KILLS * ROUNDS && goal.integer("allianceKill") <= ALL_KILLS * ROUNDS)
            {
                stage++;
                earned = earned.and(Goods.promisedIn(goal.list("reward")));
            }
        }
        if (stage > 0)
        {
            feature(Mails.class).deliver(Doc.of("type", Mails.PLAIN, "itemIdFlag", 1, "title", TITLE,
                                                "contents", IN_LIST, "rewardId", earned.text(), "detail",
                                                Doc.of("contents", STAGE_REACHED + "|" + stage)));
        }
    }

    private Doc describe()
    {
        Doc siege = Doc.of("activityST", event().number("startTime"), "activityET", event().number("endTime"));
        if (calledAt == 0)
        {
            return siege.set("siegeST", 0);
        }
        int round = (int) Math.min(ROUNDS, 1 + (now() - calledAt) / ROUND.toMillis());
        int camp = placeOf(WorldMap.MONSTER_CAMP);
        siege.setAll(times()).set("rewardTime", endOfRound(ROUNDS) + COUNTING.toMillis());
        siege.set("round", round).set("nextRoundTime", round < ROUNDS ? endOfRound(round) : 0);
        siege.set("x", WorldMap.xOf(camp)).set("y", WorldMap.yOf(camp)).set("userState", HELD_OUT);
        siege.set("userKill", OWN_KILLS * round).set("userRank", 12).set("allKill", ALL_KILLS * round).set("allRank", 3);
        return siege.set("monsterInfo", content.list("monsters").stream().map(
            monster -> monster.copy().set("count", monster.integer("count") * round)).toList());
    }
}
