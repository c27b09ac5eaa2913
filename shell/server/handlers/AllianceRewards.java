package server.handlers;

import java.util.List;
import server.Doc;
import server.Feature;
import server.Goods;

/**
 * What the members get for signing in and for contributing. In each alliance nearly half of the others have signed in
 * today; the player counts from his own sign-in on. What he has taken today he gets nowhere else.
 */
public final class AllianceRewards extends Feature
{
    private static final int CONTRIBUTION_REWARDS = 2;
    private static final double SIGNED_IN = 0.46;
    private static final int NOTHING_TAKEN = -1;

    private int contributionTaken = NOTHING_TAKEN; // the last reward of today
    private boolean hasSignedIn;

    @Override
    protected void register()
    {
        onNewPlayer(() -> {
            if (isMember())
            {
                feature(Alliances.class).own().setAll(data("alliance").doc("rewardTrack"));
                countSignIns(0);
                contribute(0);
            }
        });
        onMembership(this::beginAnew);
        onNewDay(() -> {
            user().set("alsignrewardlog", "");
            contributionTaken = NOTHING_TAKEN;
            hasSignedIn = false;
            beginAnew();
            tell();
        });
        onDone("signIn.reward", () -> {
            if (!hasSignedIn && isMember())
            {
                countSignIns(1);
                tell();
            }
            hasSignedIn = true;
        });
        on("al.signreward", this::takeSignInReward);
        on("al.contribution.accept", this::takeContributionReward);
    }

    private void beginAnew()
    {
        if (isMember())
        {
            Doc alliance = feature(Alliances.class).own().setAll(data("alliance").doc("rewardTrack"));
            int others = alliance.integer("curMember") - 1;
            int contributors = Math.min(others / 2, alliance.integer("green"));
            alliance.setAll(Doc.of("allianceCurrentContribution", contributors, "greenState", contributionTaken,
                                   "signcount", (int) (others * SIGNED_IN), "allianceContributionNum", contributors,
                                   "allianceActiveGroupMissionNum", Math.min(others / 8, alliance.integer("yellow"))));
            countSignIns(0);
            contribute(0);
        }
    }

    private void tell()
    {
        if (isMember())
        {
            Doc alliance = feature(Alliances.class).own();
            push("push.al.update", Doc.of("alliance", alliance.pick("signcount", "greenState", "rallyPoint")));
            push("push.al.sign", alliance.pick("allianceWageNum"));
            push("push.al.contribution.cur", contribute(0));
        }
    }

    /** And how many rewards wait for the player. */
    private void countSignIns(int more)
    {
        Doc alliance = feature(Alliances.class).own();
        alliance.add("signcount", more);
        Doc track = alliance.doc("signrewards");
        List<String> taken = taken();
        long reached = List.of("k1", "k2", "k3").stream()
                           .filter(key -> track.number(key) <= alliance.number("signcount")).count();
        boolean isElsewhere = taken.stream().anyMatch(entry -> !entry.endsWith("_" + alliance.text("uid")));
        alliance.set("allianceWageNum", isElsewhere ? 0 : reached - taken.size());
    }

    /** The rewards for signing in that he has taken today, each with its alliance. */
    private List<String> taken()
    {
        String log = user().text("alsignrewardlog");
        return log.isEmpty() ? List.of() : List.of(log.split(","));
    }

    /** Tells what the alliance has contributed today, and how many rewards wait for that. */
    Doc contribute(long amount)
    {
        Doc alliance = feature(Alliances.class).own();
        alliance.add("allianceCurrentContribution", amount);
        long reached = -1 - alliance.number("greenState");
        for (String entry : alliance.text("allianceContributionList").split("\\|"))
        {
            reached += Long.parseLong(entry) <= alliance.number("allianceCurrentContribution") ? 1 : 0;
        }
        return alliance.set("allianceContributionRewardNum", Math.max(reached, 0))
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
        String log = user().text("alsignrewardlog");
        String mark = "_" + alliance.text("uid");
        List<String> taken = taken();
        require(taken.stream().allMatch(entry -> entry.endsWith(mark)));
        if (taken.contains(params.text("condition") + mark))
        {
            return Doc.of("alsignrewardlog", log, "reward", Doc.of("goods", List.of()));
        }
        String threshold = track.text("k" + (taken.size() + 1));
        require(taken.size() < track.integer("k0") && threshold.equals(params.text("condition")));
        require(Long.parseLong(threshold) <= alliance.number("signcount"));

        String newLog = threshold + mark + (log.isEmpty() ? "" : "," + log);
        user().set("alsignrewardlog", newLog);
        alliance.add("allianceWageNum", -1);
        return Doc.of("alsignrewardlog", newLog, "reward", Doc.of("goods", give(track.text("r" + threshold))));
    }

    private Doc takeContributionReward(Doc params)
    {
        Doc alliance = feature(Alliances.class).own();
        int next = alliance.integer("greenState") + 1;
        if (params.integer("greenState") < next)
        {
            return alliance.pick("greenState").set("reward", Doc.of("goods", List.of()));
        }
        require(next < CONTRIBUTION_REWARDS && next == params.integer("greenState"));
        long threshold = Long.parseLong(alliance.text("allianceContributionList").split("\\|")[next]);
        require(threshold <= alliance.number("allianceCurrentContribution"));

        contributionTaken = next;
        alliance.set("greenState", next).add("allianceContributionRewardNum", -1);
        return Doc.of("greenState", next, "reward",
                      Doc.of("goods", give(alliance.text("allianceContributionRewardList").split(";")[next])));
    }
}
