package server.handlers;

import java.util.List;
import server.Doc;
import server.Feature;
import server.Goods;

/** What the members get for signing in and for contributing. Each alliance has the same day behind it, which its new
 * member had no part in. */
public final class AllianceRewards extends Feature
{
    private static final int CONTRIBUTION_REWARDS = 2;

    @Override
    protected void register()
    {
        onNewPlayer(() -> {
            if (feature(Alliances.class).isMember())
            {
                start(data("alliancerewards").doc("track"));
            }
        });
        onMembership(this::beginAnew);
        onNewDay(() -> {
            player().doc("user").set("alsignrewardlog", "");
            beginAnew();
        });
        on("al.signreward", this::takeSignInReward);
        on("al.contribution.accept", this::takeContributionReward);
    }

    private void beginAnew()
    {
        if (feature(Alliances.class).isMember())
        {
            start(data("alliancerewards").doc("track").set("allianceCurrentContribution", 0));
        }
    }

    private void start(Doc day)
    {
        Doc alliance = feature(Alliances.class).own().setAll(day);
        Doc track = alliance.doc("signrewards");
        alliance.set("allianceWageNum", List.of("k1", "k2", "k3").stream()
                                            .filter(key -> track.number(key) <= alliance.number("signcount")).count());
        contribute(0);
    }

    /** Tells what the player has contributed today, and how many rewards wait for that. */
    Doc contribute(long amount)
    {
        Doc alliance = feature(Alliances.class).own();
        alliance.add("allianceCurrentContribution", amount);
        long reached = -1 - alliance.number("greenState");
        for (String entry : alliance.text("allianceContributionList").split("\\|"))
        {
            reached += Long.parseLong(entry) <= alliance.number("allianceCurrentContribution") ? 1 : 0;
        }
        return alliance.set("allianceContributionRewardNum", reached)
            .pick("allianceCurrentContribution", "allianceContributionRewardNum");
    }

    private List<Doc> give(String rewards)
    {
        return grant(Goods.parse(rewards)).stream()
            .map(reward -> reward.doc("value").pick("itemId", "count", "uuid")).toList();
    }

    /** In order, and only in the alliance where he has begun today. */
    private Doc takeSignInReward(Doc params)
    {
        Doc alliance = feature(Alliances.class).own();
        Doc track = alliance.doc("signrewards");
        String log = player().doc("user").text("alsignrewardlog");
        String mark = "_" + alliance.text("uid");
        int taken = 0;
        for (String entry : log.isEmpty() ? new String[0] : log.split(","))
        {
            require(entry.endsWith(mark));
            taken++;
        }
        String threshold = track.text("k" + (taken + 1));
        require(taken < track.integer("k0") && threshold.equals(params.text("condition")));
        require(Long.parseLong(threshold) <= alliance.number("signcount"));

        String newLog = threshold + mark + (log.isEmpty() ? "" : "," + log);
        player().doc("user").set("alsignrewardlog", newLog);
        alliance.add("allianceWageNum", -1);
        return Doc.of("alsignrewardlog", newLog, "reward", Doc.of("goods", give(track.text("r" + threshold))));
    }

    private Doc takeContributionReward(Doc params)
    {
        Doc alliance = feature(Alliances.class).own();
        int next = alliance.integer("greenState") + 1;
        require(next < CONTRIBUTION_REWARDS && next == params.integer("greenState"));
        long threshold = Long.parseLong(alliance.text("allianceContributionList").split("\\|")[next]);
        require(threshold <= alliance.number("allianceCurrentContribution"));

        alliance.set("greenState", next).add("allianceContributionRewardNum", -1);
        return Doc.of("greenState", next, "reward",
                      Doc.of("goods", give(alliance.text("allianceContributionRewardList").split(";")[next])));
    }
}
