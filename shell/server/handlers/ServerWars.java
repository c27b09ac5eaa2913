package server.handlers;

import java.util.List;
import server.Doc;
import server.Feature;
import server.Goods;

/**
 * The war between servers. Its battlefield is another kingdom of this server: the way there and back is a log-in of
 * the same player, who finds his city in the one or the other.
 */
public final class ServerWars extends Feature
{
    private static final int NOWHERE = -1;
    private static final int COMPLETE = 1;

    private Doc content;
    private long begunWar;                    // its start
    private List<Doc> targets = List.of();    // those of it that are not claimed

    @Override
    protected void register()
    {
        onNewPlayer(() -> content = data("CrossServiceActivity"));
        on("ckf.access", params -> enter());
        on("ckf.leave", params -> leave());
        on("ckf.get.score", params -> scores(params.text("type").equals("simple")));
        on("ckf.reward.info", params -> Doc.of("ckfReward", content.doc("rewards")));
        on("ckf.streak.list", params -> Doc.of("list", content.list("streaks")));
    }

    private Doc user()
    {
        return player().doc("user");
    }

    boolean isAway()
    {
        return user().integer("crossFightSrcServerId") != NOWHERE;
    }

    private Doc enter()
    {
        Doc war = found(player().find("activity", "id", content.text("event")));
        require(!isAway() && now() >= war.number("startTime") && now() <= war.number("endTime"));
        if (war.integer("firstEnter") == 0)
        {
            pay(Goods.item(config("wb_condition").integer("k2"), 1));
        }
        war.set("firstEnter", 0);
        user().set("crossFightSrcServerId", user().integer("serverId"));
        if (begunWar != war.number("startTime"))
        {
            begunWar = war.number("startTime");
            targets = content.copy().list("targets");
            at(war.number("endTime"), this::callHome);
        }
        player().set("ckfTask", targets);
        player().doc("world").set("srcServerPointId", player().doc("world").integer("point"));
        return moveTo("battlefield");
    }

    /** The war is over. */
    private void callHome()
    {
        if (isAway())
        {
            push("push.leave.ckf", leave());
        }
    }

    private Doc leave()
    {
        require(isAway());
        targets = player().list("ckfTask");
        user().set("crossFightSrcServerId", NOWHERE);
        player().set("ckfTask", List.of());
        return moveTo("home");
    }

    private Doc moveTo(String kingdom)
    {
        feature(Marches.class).bringHome();
        Doc server = data("CrossServiceActivity").doc(kingdom);
        user().set("serverId", server.integer("id"));
        return Doc.of("serverInfo", server, "uid", user().text("uid"));
    }

    private Doc scores(boolean isSimple)
    {
        Doc scores = content.doc("scores").copy();
        if (player().integer("newAccount") == 1) // he was in none of the earlier wars
        {
            scores.doc("userScore").set("userScore", 0).set("userRank", 0).set("userMaxRank", 0);
            scores.doc("userScore").list("rankList").removeIf(row -> row.text("uid").equals(user().text("uid")));
        }
        if (isSimple)
        {
            scores.doc("userScore").remove("rankList");
            scores.doc("kingdomScore").remove("rankList");
        }
        return scores;
    }

    /** What a target earns; null when it is no target of the war. */
    Doc claim(String id)
    {
        Doc target = player().find("ckfTask", "id", id);
        if (target == null)
        {
            return null;
        }
        require(target.integer("state") == COMPLETE);
        player().list("ckfTask").remove(target);
        return Doc.of("reward", grant(Goods.promisedIn(target.list("reward"))));
    }
}
