package server.handlers;

import java.util.Arrays;
import java.util.List;
import server.Doc;
import server.Feature;
import server.Goods;

/** Energy for the titans that friends send each other. */
public final class TitanEnergy extends Feature
{
    private Doc book;
    private boolean canInvite = true;

    @Override
    protected void register()
    {
        onNewPlayer(() -> book = data("facebook"));
        on("killTitan.energy.present.list", params -> Doc.of("arr", book.list("presents")));
        on("killTitan.award.energy", this::take);
        on("killTitan.send.energy", this::send);
        onNewDay(() -> feature(Friends.class).contacts().forEach(friend -> friend.set("canSend", 1)));
        on("killTitan.invite.fbfriend.award", params -> {
            if (canInvite)
            {
                canInvite = false;
                feature(Mails.class).deliver(text("mailTitanCall"), text("mailTitanCallText"),
                                             Goods.promisedIn(book.list("invitationReward")));
            }
            return Doc.of("canInvite", 0);
        });
    }

    /** All friends at once; it is rewarded one time. */
    boolean canInvite()
    {
        return canInvite;
    }

    /** To each friend once a day. */
    private Doc send(Doc params)
    {
        List<String> uids = List.of(params.text("uids").split(","));
        feature(Friends.class).contacts().stream()
            .filter(friend -> uids.contains(friend.text("uid")))
            .forEach(friend -> friend.set("canSend", 0));
        return Doc.of("uids", uids);
    }

    private Doc take(Doc params)
    {
        List<String> taken = Arrays.asList(params.text("uuids").split(","));
        long energy = book.list("presents").stream()
                          .filter(present -> taken.contains(present.text("uuid")))
                          .mapToLong(present -> present.number("energy")).sum();
        book.list("presents").removeIf(present -> taken.contains(present.text("uuid")));
        feature(Titans.class).addEnergy(energy);
        return Doc.of("list", Doc.of("arr", book.list("presents")), "energy", energy);
    }
}
