package server.handlers;

import java.util.stream.IntStream;
import server.Doc;
import server.Feature;
import server.Goods;

/** Players whom others have brought into the game, and what that brings. */
public final class Invitations extends Feature
{
    private static final String REWARDS = "invitedFriendReward";

    @Override
    protected void register()
    {
        on("invite.accept", params -> new Doc());
        on("invite.reward", this::rewardForCastle);
    }

    private Doc rewardForCastle(Doc params)
    {
        Doc friend = found(player().find("invitedFriendsList", "inviteeUid", params.text("uid")));
        int level = friend.integer("nextLv");
        require(level == params.integer("rewardlevel") && friend.integer("mainLv") >= level);
        Doc row = found(rows(REWARDS).stream().filter(one -> one.integer("rewardlevel") == level).findFirst().orElse(null));
        String[] items = row.text("item").split("\\|");
        String[] counts = row.text("num").split("\\|");
        Goods reward = IntStream.range(0, items.length)
            .mapToObj(i -> Goods.item(Integer.parseInt(items[i]), Long.parseLong(counts[i])))
            .reduce(Goods.NONE, Goods::and);
        int next = rows(REWARDS).stream().mapToInt(one -> one.integer("rewardlevel")).filter(one -> one > level).min().orElse(999);
        return Doc.of("inviter", friend.set("nextLv", next), "reward", grant(reward));
    }
}
