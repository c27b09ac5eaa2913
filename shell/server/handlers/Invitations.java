package server.handlers;

import java.time.Duration;
import java.util.List;
import server.Doc;
import server.Feature;
import server.Goods;

/** Who invited the player, who came by his invitation, and what that brings. */
public final class Invitations extends Feature
{
    private static final String NO_SUCH_CODE = "105077";

    private Doc book;
    private Doc host;
    private int received;

    @Override
    protected void register()
    {
        onNewPlayer(() -> {
            book = data("friends").doc("invitations");
            host = new Doc();
            received = 0;
        });
        on("invite.info", params -> tell());
        on("invite.accept", params -> accept("code", params.text("code").toUpperCase()));
        on("invite.fbId.accept", params -> accept("fbId", params.text("fbId")));
        on("fbId.confirm", params -> Doc.of("unknown", ""));
        on("invite.reward", params -> params.has("uid") ? rewardGrowth(params) : rewardNumber(params));
    }

    private List<Doc> guests()
    {
        return player().list("invitedFriendsList");
    }

    private Doc tell()
    {
        return host.copy().set("inviteCount", guests().size()).set("receiveCount", received).set("reward", book.list("milestones"));
    }

    private Doc accept(String key, String value)
    {
        Doc other = book.find("hosts", key, value);
        if (other != null && other.text("uid").equals(host.text("uid")))
        {
            return host; // he has missed it
        }
        require(other != null && host.isEmpty(), NO_SUCH_CODE);
        host = other.pick("uid", "name", "server");
        after(Duration.ZERO, () -> {
            feature(Friends.class).befriend(host.text("uid"));
            feature(Mails.class).deliver(text("mailFriendGift").replace("{0}", host.text("name")), text("mailFriendGiftText"),
                                         Goods.promisedIn(book.list("welcome")));
        });
        return host;
    }

    private Doc rewardNumber(Doc params)
    {
        int count = params.integer("count");
        Goods reward = Goods.promisedIn(found(book.find("milestones", "count", count)).list("reward"));
        require(count <= guests().size());
        if (count <= received)
        {
            return Doc.of("reward", reward.parts().stream().map(this::tellAgain).toList()); // he has missed it
        }
        received = count;
        return Doc.of("reward", grant(reward));
    }

    /** As when it was granted. The numbers bring only gold and items. */
    private Doc tellAgain(Goods.Part part)
    {
        return part.type() == Goods.ITEM
            ? Doc.of("type", Goods.ITEM, "value", item(part.id()).copy().set("rewardAdd", part.amount()))
            : Doc.of("type", Goods.GOLD, "value", part.amount(), "total", gold());
    }

    private Doc rewardGrowth(Doc params)
    {
        Doc guest = found(player().find("invitedFriendsList", "inviteeUid", params.text("uid")));
        int level = params.integer("rewardlevel");
        require(level > 0 && guest.integer("mainLv") >= level);
        if (!guest.has("nextLv") || guest.integer("nextLv") > level)
        {
            return Doc.of("inviter", guest, "reward", List.of());
        }
        require(guest.integer("nextLv") == level);
        Doc row = found(Doc.find(rows("invitedFriendReward"), "rewardlevel", level));
        String[] items = row.text("item").split("\\|");
        String[] counts = row.text("num").split("\\|");
        Goods goods = Goods.NONE;
        for (int i = 0; i < items.length; i++)
        {
            goods = goods.and(Goods.item(Integer.parseInt(items[i]), Long.parseLong(counts[i])));
        }
        guest.remove("nextLv");
        rows("invitedFriendReward").stream().mapToInt(next -> next.integer("rewardlevel")).filter(next -> next > level)
            .min().ifPresent(next -> guest.set("nextLv", next));
        return Doc.of("inviter", guest, "reward", grant(goods));
    }
}
