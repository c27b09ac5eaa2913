package server.handlers;

import java.util.function.BiConsumer;
import server.Doc;
import server.Feature;

/** VIP points, of which each day brings some, and VIP time; items give both. */
public final class Vip extends Feature
{
    private static final int POINTS = 11; // the "type2" of their items
    private static final int TIME = 12;
    private static final long DAY = 86_400_000;

    @Override
    protected void register()
    {
        onNewDay(() -> {
            vip().add("score", vip().number("nextDayScore"));
            vip().add("loginDays", 1);
        });
        tells("vip.score", "player.info");
        onItem(POINTS, (vip, points) -> vip.add("score", points));
        onItem(TIME, (vip, days) -> vip.set("vipEndTime", Math.max(vip.number("vipEndTime"), now()) + days * DAY));
    }

    private Doc vip()
    {
        return player().doc("vip");
    }

    private void onItem(int kind, BiConsumer<Doc, Long> give)
    {
        feature(Items.class).onUse(row -> row.integer("type") == Items.RESOURCE && row.integer("type2") == kind,
                                   (row, count, params) -> {
                                       give.accept(vip(), row.number("para") * count);
                                       return Doc.of("vip", vip().copy());
                                   });
    }
}
