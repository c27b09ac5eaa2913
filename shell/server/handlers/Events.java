package server.handlers;

import java.time.Duration;
import java.util.List;
import server.Doc;
import server.Feature;
import server.Goods;
import server.Refusal;

/** The port's cargo. */
public final class Events extends Feature
{
    private int cargoesTaken;

    @Override
    protected void register()
    {
        on("cargo.reward", params -> takeCargo());
    }

    private Doc takeCargo()
    {
        Doc cargo = player().doc("cargo");
        if (now() < cargo.number("rewardTime"))
        {
            return Doc.of("errorCode", Refusal.IMPOSSIBLE, "cargo", cargo.copy());
        }
        List<Doc> goods = grant(Goods.parse(cargo.text("rewardInfo"))).stream()
            .map(reward -> reward.doc("value").pick("itemId", "count", "uuid")).toList();

        List<Doc> cargoes = data("events").list("cargoes");
        Doc next = cargoes.get(cargoesTaken++ % cargoes.size());
        cargo.set("rewardTime", now() + Duration.ofMinutes(next.number("minutes")).toMillis());
        cargo.set("rewardInfo", next.text("rewardInfo"));
        return Doc.of("reward", Doc.of("goods", goods), "cargo", cargo.copy());
    }
}
