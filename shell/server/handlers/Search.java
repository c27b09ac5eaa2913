package server.handlers;

import java.util.List;
import java.util.Locale;
import java.util.stream.Stream;
import server.Doc;
import server.Feature;

/** Players and alliances, by a part of their names. */
public final class Search extends Feature
{
    private static final int PAGE = 20;
    private static final int LISTED = 100; // at most

    @Override
    protected void register()
    {
        on("search.player", params -> page(params, feature(Alliances.class).others(), "name"));
        on("search.alliance", params -> page(params, feature(Alliances.class).all().stream(), "alliancename"));
    }

    private Doc page(Doc params, Stream<Doc> all, String name)
    {
        String key = params.text("key").toLowerCase(Locale.ROOT);
        int page = params.integer("page");
        List<Doc> fitting = all.filter(one -> one.text(name).toLowerCase(Locale.ROOT).contains(key)).toList();
        return Doc.of("page", page, "key", params.text("key"), "total", fitting.size(), "max", LISTED, "list",
                      fitting.stream().limit(LISTED).skip((page - 1L) * PAGE).limit(PAGE)
                          .map(one -> one.copy().set("serverId", 1)).toList());
    }
}
