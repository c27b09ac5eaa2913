package server.handlers;

import java.util.ArrayList;
import java.util.Arrays;
import java.util.List;
import java.util.Locale;
import server.Doc;
import server.Feature;
import server.Goods;

/**
 * Points for deeds, in phases. A target's reward comes when it is reached, that of the rank when the phase ends. The
 * other players' points grow evenly with the time, so that a rank is won by deeds and lost by idling.
 */
public final class ScoreEvent extends Feature
{
    // Rows of the deeds
    static final String LOAD = "5710001";
    static final String MONSTER = "5710002";
    static final String SOLDIER = "5710003";

    // Texts of the letters
    private static final String TITLE = "5700001";
    private static final String IN_LIST = "mailScore";
    private static final String REACHED = "mailScoreTarget";
    private static final String RANKED = "mailScoreRank";
    private static final String RANKED_IN_ALL = "mailScoreTotalRank";

    private final List<Doc> ended = new ArrayList<>(); // phases, the latest first
    private Doc content;
    private Doc ranks;

    @Override
    protected void register()
    {
        onNewPlayer(() -> {
            content = data("events").doc("scores");
            ranks = data("events").doc("ranks");
            at(event().number("endTime"), this::endPhase);
        });
        on("score.login", params -> Doc.of("scoreAct", event().copy().setAll(ranks)));
        on("score.info", params -> describe());
        on("score.history", params -> Doc.of("list", ended));
        on("score.top.history", params -> Doc.of("list", content.list("earlier")));
    }

    /** Earns nothing when the phase asks for other deeds. */
    void count(String deed, long times)
    {
        if (times > 0)
        {
            feature(Festivals.class).celebrate(deed);
        }
        if (times <= 0 || now() >= event().number("endTime") || !deeds().contains(deed))
        {
            return;
        }
        long points = times * row(deed).number("points");
        long score = event().add("score", points);
        event().add("totalScore", points);
        for (Doc target : content.list("targets"))
        {
            long goal = target.number("score");
            if (score - points < goal && goal <= score)
            {
                reward(REACHED, goal, target);
            }
        }
        tell();
    }

    /** With the player's points in this phase, and in all. */
    private Doc event()
    {
        return player().doc("scoreAct");
    }

    private List<String> deeds()
    {
        String[] phases = content.list("phases").get(event().integer("curPhase")).text("deeds").split("\\|");
        return Arrays.asList(phases);
    }

    private Doc describe()
    {
        double begin = event().number("beginTime");
        double share = Math.min((now() - begin) / (event().number("endTime") - begin), 1);
        return Doc.of("score", event().number("score"), "name", content.text("name"), "rank", rank(share),
                      "totalRank", totalRank(share), "event", String.join("|", deeds()), "reward", content.list("targets"));
    }

    private int rank(double share)
    {
        return rankOf(event().number("score"), share);
    }

    private int totalRank(double share)
    {
        return rankOf(event().number("totalScore"), event().integer("curPhase") + share);
    }

    /** In a whole phase the second of the others makes half as many points as their best, and so on. 0 without points. */
    private int rankOf(long points, double phases)
    {
        if (points == 0)
        {
            return 0;
        }
        int better = (int) Math.ceil(content.number("best") * phases / points) - 1;
        return 1 + Math.min(Math.max(better, 0), content.integer("players"));
    }

    private void endPhase()
    {
        int phase = event().integer("curPhase") + 1;
        ended.add(0, Doc.of("round", phase, "rankList", bestAnd(rank(1))));
        rewardRank(RANKED, rank(1), "rankReward");
        if (phase > event().integer("maxPhase"))
        {
            rewardRank(RANKED_IN_ALL, totalRank(1), "totalRankReward");
            content.list("earlier").add(0, Doc.of("time", now(), "rankList", bestAnd(totalRank(1))));
            return;
        }
        long length = event().number("endTime") - event().number("beginTime");
        event().setAll(Doc.of("curPhase", phase, "beginTime", now(), "endTime", now() + length, "score", 0));
        at(now() + length, this::endPhase);
        tell();
    }

    private void tell()
    {
        push("push.score.update", Doc.of("scoreAct", event().pick("curPhase", "beginTime", "endTime")));
    }

    /** The best of the others, and the player unless he has no rank. */
    private List<Doc> bestAnd(int rank)
    {
        List<Doc> all = new ArrayList<>(content.list("rivals").stream().map(Doc::copy).toList());
        Doc own = user().pick("name");
        if (isMember())
        {
            own.set("allianceAbbr", player().doc("alliance").text("abbr"));
        }
        if (rank > 0)
        {
            all.add(Math.min(rank - 1, all.size()), own);
        }
        for (int i = 0; i < all.size(); i++)
        {
            all.get(i).set("rank", i + 1);
        }
        own.set("rank", rank);
        return all;
    }

    /** The first reward is that of the first rank, and so on, as the game lists them. */
    private void rewardRank(String text, int rank, String list)
    {
        List<Doc> rewards = ranks.list(list);
        if (rank > 0 && rank <= rewards.size())
        {
            reward(text, rank, rewards.get(rank - 1));
        }
    }

    private void reward(String text, long number, Doc promise)
    {
        String contents = text + "|" + String.format(Locale.ROOT, "%,d", number);
        feature(Mails.class).deliver(Doc.of("type", Mails.PLAIN, "itemIdFlag", 1, "title", TITLE, "contents", IN_LIST,
                                            "rewardId", Goods.promisedIn(promise.list("reward")).text(), "detail",
                                            Doc.of("contents", contents)));
    }
}
