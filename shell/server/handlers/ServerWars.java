package server.handlers;

import java.time.Duration;
import java.util.ArrayList;
import java.util.Comparator;
import java.util.List;
import java.util.Locale;
import java.util.stream.IntStream;
import server.Doc;
import server.Feature;
import server.Goods;
import server.Troops;

/**
 * The war between servers. Its battlefield is another kingdom of this server: the way there and back is a log-in of
 * the same player, who finds his city in the one or the other. Victories out there score for him and for his kingdom; the
 * other players' scores grow evenly with the time.
 */
public final class ServerWars extends Feature
{
    private static final int NOWHERE = -1;
    private static final int COMPLETE = 1; // a target that can be claimed
    private static final String SLAIN_SOLDIERS = "2600101";
    private static final String VICTORIES = "2600102";
    private static final int SCORE_RULES = 6;
    private static final int HIGHEST_SOLDIERS = 10; // levels
    private static final String ENDED_STREAK = "138201"; // row of the news
    // Texts of the letters
    private static final String TITLE = "138006";
    private static final String IN_LIST = "mailKingdomWar";
    private static final String TO_PLAYER = "138086";
    private static final String TO_KINGDOM = "138068";

    private Doc content;
    private boolean isExpected; // on the battlefield
    private long begunWar;      // its start
    private List<Doc> targets = List.of(); // of that war, while he is at home
    private long score;
    private int bestRank;
    private int streak; // of victories

    @Override
    protected void register()
    {
        onNewPlayer(() -> {
            content = data("CrossServiceActivity");
            // A new one was in none of the earlier wars.
            bestRank = player().integer("newAccount") == 1 ? 0 : content.doc("earlierBest").integer("player");
        });
        onArrival(this::arrive);
        onLogIn(data -> data.doc("world").set("ckfNeedLeave", isAway() && !isRunning() ? 1 : 0));
        on("ckf.access", params -> admit());
        on("ckf.leave", params -> wayTo(gateOf(home())));
        on("ckf.get.score", params -> scores(params.text("type").equals("simple")));
        on("ckf.get.top.info", params -> Doc.of("list", bestOf(params.text("type"))));
        on("ckf.reward.info", params -> Doc.of("ckfReward", content.doc("rewards")));
        on("ckf.streak.list", params -> Doc.of("list", content.list("streaks")));
    }

    private Doc war()
    {
        return found(player().find("activity", "id", content.text("event")));
    }

    private boolean isRunning()
    {
        return now() >= war().number("startTime") && now() < war().number("endTime");
    }

    boolean isAway()
    {
        return user().integer("crossFightSrcServerId") != NOWHERE;
    }

    // The way there and back

    private Doc ticket()
    {
        return item(config("wb_condition").integer("k2"));
    }

    /** He pays on arrival, so that a lost reply costs nothing. */
    private Doc admit()
    {
        require(isRunning());
        require(isAway() || war().integer("firstEnter") == 1 || ticket().number("count") > 0);
        isExpected = true;
        return wayTo(content.doc("battlefield"));
    }

    private Doc wayTo(Doc gate)
    {
        return Doc.of("serverInfo", gate, "uid", uid());
    }

    /** Where the game logs in for a kingdom. */
    Doc gateOf(int kingdom)
    {
        return content.doc("home").copy().set("id", kingdom).set("zone", "VRH" + kingdom);
    }

    /** Whose line was lost logs in where he was. */
    private void arrive(String zone)
    {
        boolean isOnBattlefield = zone.equals(content.doc("battlefield").text("zone"));
        if (isOnBattlefield && isExpected && !isAway())
        {
            enter();
        }
        else if (!isOnBattlefield && isAway())
        {
            targets = player().list("ckfTask");
            moveTo(home(), NOWHERE, List.of());
            player().doc("world").set("point", player().doc("world").integer("srcServerPointId"));
        }
    }

    private void enter()
    {
        isExpected = false;
        Doc war = war();
        if (war.integer("firstEnter") == 0 && isRunning()) // who comes too late is sent home
        {
            pay(Goods.item(ticket().integer("itemId"), 1));
        }
        war.set("firstEnter", 0);
        if (begunWar != war.number("startTime"))
        {
            begin(war);
        }
        player().doc("world").set("srcServerPointId", city());
        moveTo(content.doc("battlefield").integer("id"), home(), targets);
    }

    private void moveTo(int kingdom, int from, List<Doc> tasks)
    {
        feature(Marches.class).bringHome();
        feature(Rallies.class).leaveAll();
        user().set("serverId", kingdom).set("crossFightSrcServerId", from);
        player().set("ckfTask", tasks);
    }

    // Its course

    private void begin(Doc war)
    {
        begunWar = war.number("startTime");
        score = 0;
        streak = 0;
        targets = content.copy().list("targets");
        planNextRound(war.number("endTime"));
        at(war.number("endTime"), this::end);
    }

    /** As the game counts them: back from the end. */
    private void planNextRound(long end)
    {
        long round = Duration.ofHours(Math.max(config("wb_info").number("k7"), 1)).toMillis();
        long next = end - (end - now() - 1) / round * round;
        if (next < end)
        {
            at(next, () -> {
                beginRound();
                planNextRound(end);
            });
        }
    }

    /** With new targets; but those that wait to be claimed stay. */
    private void beginRound()
    {
        List<Doc> former = isAway() ? player().list("ckfTask") : targets;
        targets = content.copy().list("targets");
        targets.replaceAll(target -> former.stream()
            .filter(old -> old.text("id").equals(target.text("id")) && old.integer("state") == COMPLETE)
            .findFirst().orElse(target));
        if (isAway())
        {
            player().set("ckfTask", targets);
            tell(targets);
        }
    }

    /** Who is still there is called home; who misses that is told when he logs in. */
    private void end()
    {
        if (score > 0)
        {
            reward(TO_PLAYER, rankOf(players(), "uid", uid()), score, "member");
            reward(TO_KINGDOM, rankOf(kingdoms(), "serverId", home()), scoreOfKingdom(), "kingdom");
        }
        if (isAway())
        {
            push("push.leave.ckf", wayTo(gateOf(home())));
        }
    }

    private void reward(String text, int rank, long points, String list)
    {
        for (Doc range : content.doc("rewards").list(list))
        {
            if (range.integer("min") <= rank && rank <= range.integer("max"))
            {
                feature(Mails.class).deliver(
                    Doc.of("type", Mails.PLAIN, "itemIdFlag", 1, "title", TITLE, "contents", IN_LIST, "rewardId",
                           Goods.promisedIn(range.list("reward")).text(), "detail",
                           Doc.of("contents", text + "|" + rank + "|" + withCommas(points))));
            }
        }
    }

    private static String withCommas(long number)
    {
        return String.format(Locale.ROOT, "%,d", number);
    }

    // A battle

    /** The player has attacked somebody, whose soldiers fell to him by this share. The report tells what it was worth. */
    void count(Doc enemy, Troops fallen, double share, boolean won, Doc report)
    {
        if (!isAway() || !isRunning() || kingdomOf(enemy) == home())
        {
            return;
        }
        int ended = won ? 0 : streak;
        streak = won ? streak + 1 : 0;
        long points = (long) (pointsFor(fallen) * share);
        long more = won ? content.number("streakScore") * (streak - 1) : 0;
        score += points + more;
        int rank = rankOf(players(), "uid", uid());
        bestRank = bestRank == 0 ? rank : Math.min(bestRank, rank);
        report.set("ckf", 1).set("ckfWarInfo", Doc.of("score", withCommas(points), "winNum", won ? streak : ended,
                                                      "addScore", withCommas(more)));
        tellStreak(enemy, ended);
        advance(SLAIN_SOLDIERS, (long) (fallen.lost() * share));
        advance(VICTORIES, won ? 1 : 0);
    }

    /** By the table that the game shows: what a soldier is worth follows from his level and that of the castle. */
    private long pointsFor(Troops fallen)
    {
        int ownLevel = Math.min((castleLevel() - 1) / 3 + 1, HIGHEST_SOLDIERS);
        return fallen.companies.stream()
            .mapToLong(company -> company.lost * pointsFor(company.kind.integer("level") - ownLevel)).sum();
    }

    /** The first rule "high;low|percent" that fits counts. */
    private long pointsFor(int gap)
    {
        Doc rules = config("wb_score");
        for (int i = 1; i <= SCORE_RULES; i++)
        {
            List<long[]> rule = rules.groups("k" + i);
            if (rule.size() == 2 && gap <= rule.get(0)[0] && gap >= rule.get(0)[1])
            {
                return rules.number("k9") * (100 + rule.get(1)[0]) / 100;
            }
        }
        return rules.number("k9");
    }

    /** The map has a badge for it, and from the number on at which that shows, everybody hears of it. */
    private void tellStreak(Doc enemy, int ended)
    {
        int city = city();
        push("push.win.streak", Doc.of("srcPoint", city, "srcStreakNum", streak, "dstPoint", enemy.integer("i"),
                                       "dstStreakNum", 0));
        int famous = config("wb_info").integer("k11");
        Doc own = own();
        if (streak >= famous)
        {
            push("push.streak.all", own.pick("name", "abbr", "serverId").set("pointId", city).set("streakNum", streak));
        }
        else if (ended >= famous)
        {
            push("shut.down.streak", Doc.of("srcName", enemy.text("o"), "srcAbbr", enemy.text("asn"), "srcServerId",
                                            kingdomOf(enemy), "dstName", own.text("name"), "dstAbbr", own.text("abbr"),
                                            "dstServerId", home(), "streakId", ENDED_STREAK));
        }
    }

    /** For which a lord fights; who isn't ranked belongs to the battlefield. */
    private int kingdomOf(Doc city)
    {
        Doc ranked = content.find("players", "uid", city.text("uid"));
        return (ranked == null ? user() : ranked).integer("serverId");
    }

    /** Who stands there in place of the player's neighbours at home. */
    List<Doc> neighbours()
    {
        return isAway() ? content.list("neighbours") : List.of();
    }

    /** What the map tells of his city. */
    int streak()
    {
        return isAway() ? streak : 0;
    }

    // The targets

    private void advance(String id, long amount)
    {
        Doc target = player().find("ckfTask", "id", id);
        if (target != null && amount > 0)
        {
            target.add("num", amount);
            judge(target);
            tell(List.of(target));
        }
    }

    private void judge(Doc target)
    {
        target.set("state", target.number("num") >= goalOf(target) ? COMPLETE : 0);
    }

    private long goalOf(Doc target)
    {
        return row(target.text("id")).number("para2");
    }

    private void tell(List<Doc> changed)
    {
        push("push.ckf.task.complete", Doc.of("ckfTask", changed));
    }

    /** What a target earns; its next phase begins with what was too much for this one. Null when it is none of the war. */
    Doc claim(String id)
    {
        if (content.find("targets", "id", id) == null)
        {
            return null;
        }
        Doc target = player().find("ckfTask", "id", id);
        boolean isComplete = target != null && target.integer("state") == COMPLETE; // else he has missed the reply
        List<Doc> reward = isComplete ? grant(Goods.promisedIn(target.list("reward"))) : List.of();
        if (isComplete && target.integer("currPhase") == target.integer("maxPhase"))
        {
            player().list("ckfTask").remove(target);
        }
        else if (isComplete)
        {
            target.add("currPhase", 1);
            target.add("num", -goalOf(target));
            judge(target);
        }
        // The game drops what it has claimed.
        after(Duration.ZERO, () -> tell(player().list("ckfTask")));
        return Doc.of("reward", reward);
    }

    // The rankings

    /** His own kingdom, for which he fights. */
    private int home()
    {
        return user().integer(isAway() ? "crossFightSrcServerId" : "serverId");
    }

    private Doc own()
    {
        Doc alliance = isMember() ? player().doc("alliance") : new Doc();
        return user().pick("uid", "name", "pic")
            .setAll(Doc.of("abbr", alliance.text("abbr"), "serverId", home(), "pivVer", user().integer("picVer"), "score", score));
    }

    /** Of what they will have at the end. */
    private List<Doc> grown(String list)
    {
        Doc war = war();
        double share = (double) (now() - war.number("startTime")) / (war.number("endTime") - war.number("startTime"));
        List<Doc> all = new ArrayList<>(content.copy().list(list));
        all.forEach(row -> row.set("score", (long) (row.number("score") * Math.max(0, Math.min(share, 1)))));
        return all;
    }

    private static List<Doc> ranked(List<Doc> all)
    {
        all.sort(Comparator.comparingLong(row -> -row.number("score")));
        return all;
    }

    private static int rankOf(List<Doc> ranking, String key, Object value)
    {
        return 1 + IntStream.range(0, ranking.size())
                       .filter(i -> ranking.get(i).text(key).equals(value.toString())).findFirst().orElse(-1);
    }

    /** Without him while he has no points. */
    private List<Doc> players()
    {
        List<Doc> all = grown("players");
        if (score > 0)
        {
            all.add(own());
        }
        all.forEach(row -> row.set("kingdom", feature(Kingdom.class).describe(row.integer("serverId")).text("name")));
        return ranked(all);
    }

    private List<Doc> kingdoms()
    {
        List<Doc> all = grown("kingdoms");
        if (all.stream().noneMatch(row -> row.integer("serverId") == home()))
        {
            all.add(Doc.of("serverId", home(), "score", 0));
        }
        for (Doc row : all)
        {
            Doc kingdom = feature(Kingdom.class).describe(row.integer("serverId"));
            row.set("kingdom", kingdom.text("name")).set("pic", kingdom.text("banner"));
            row.add("score", row.integer("serverId") == home() ? score : 0);
        }
        return ranked(all);
    }

    private long scoreOfKingdom()
    {
        List<Doc> all = kingdoms();
        return all.get(rankOf(all, "serverId", home()) - 1).number("score");
    }

    private Doc scores(boolean isSimple)
    {
        List<Doc> players = players();
        List<Doc> kingdoms = kingdoms();
        int rank = rankOf(kingdoms, "serverId", home());
        Doc own = Doc.of("userScore", score, "userRank", rankOf(players, "uid", uid()), "userMaxRank", bestRank);
        Doc kingdom = Doc.of("kingdomScore", scoreOfKingdom(), "kingdomRank", rank,
                             "kingdomMaxRank", Math.min(rank, content.doc("earlierBest").integer("kingdom")));
        if (!isSimple)
        {
            own.set("rankList", players);
            kingdom.set("rankList", kingdoms);
        }
        return Doc.of("userScore", own, "kingdomScore", kingdom);
    }

    /** As this war stands, and how earlier ones have ended. */
    private List<Doc> bestOf(String type)
    {
        List<Doc> rows = new ArrayList<>();
        for (Doc row : type.equals("kingdom") ? kingdoms() : players())
        {
            String name = row.text(type.equals("kingdom") ? "kingdom" : "name");
            rows.add(row.pick("abbr", "serverId").setAll(
                Doc.of("rank", rows.size() + 1, "name", name.isEmpty() ? "Kingdom " + row.text("serverId") : name)));
        }
        List<Doc> all = new ArrayList<>(List.of(Doc.of("roundList", rows)));
        all.addAll(content.doc("earlierWars").list(type));
        return all;
    }
}
