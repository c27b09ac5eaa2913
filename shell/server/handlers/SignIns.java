package server.handlers;

import java.util.List;
import server.Doc;
import server.Feature;
import server.Goods;

/** The port's sign-in, which begins anew after its last day, and the one of a new player's first week. */
public final class SignIns extends Feature
{
    private List<Doc> days;
    private int lastDay;
    private boolean isTaken;
    private boolean isVipTaken;

    @Override
    protected void register()
    {
        on("signIn.info", params -> tell());
        on("signIn.reward", this::take);
        on("fresh.signIn", params -> takeNewPlayers());
        onNewPlayer(() -> days = data("DailyActive").list("signInDays"));
        onNewDay(() -> {
            isTaken = isVipTaken = false;
            user().set("signIn", 0);
            lastDay %= days.size();
            if (nextOfNewPlayers() != null)
            {
                newPlayers().set("signIn", 0);
            }
        });
    }

    private Doc newPlayers()
    {
        return player().doc("newSignIn");
    }

    /** Null behind the last day. */
    private Doc nextOfNewPlayers()
    {
        return newPlayers().find("rewardInfo", "day", newPlayers().integer("day") + 1);
    }

    private Doc tell()
    {
        return Doc.of("currentDay", lastDay, "isValid", isTaken ? 1 : 0, "isVipValid", isVipTaken ? 1 : 0, "loginReward", days);
    }

    private Doc take(Doc params)
    {
        boolean isVip = params.integer("vip") == 1;
        if (isVip ? isVipTaken : isTaken)
        {
            return Doc.of("day", lastDay); // that he has it has not reached the player
        }
        if (!isTaken && !isVipTaken)
        {
            lastDay++;
        }
        isTaken |= !isVip;
        isVipTaken |= isVip;
        user().set("signIn", isTaken ? 1 : 0);
        List<Doc> promised = days.get(lastDay - 1).list(isVip ? "vipReward" : "reward");
        return Doc.of("day", lastDay, "reward", grant(Goods.promisedIn(promised)));
    }

    private Doc takeNewPlayers()
    {
        Doc signIn = newPlayers();
        if (signIn.integer("signIn") != 0)
        {
            return Doc.of("signIn", signIn.pick("day", "signIn")); // likewise
        }
        Doc next = found(nextOfNewPlayers());
        signIn.add("day", 1);
        signIn.set("signIn", 1);
        return Doc.of("signIn", signIn.pick("day", "signIn"), "reward", grant(Goods.promisedIn(next.list("reward"))));
    }
}
