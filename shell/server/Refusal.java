package server;

/** Thrown by a handler, before it has changed anything: the reply is then {"errorCode": code}, the id of a text. */
public final class Refusal extends RuntimeException
{
    public static final String IMPOSSIBLE = "E100000";
    public static final String NO_GOLD = "E100001";
    public static final String NO_RESOURCES = "102197";
    public static final String NO_ITEMS = "102198";

    private static final long serialVersionUID = 1;

    public Refusal(String code)
    {
        super(code, null, false, false);
    }

    Doc reply()
    {
        return Doc.of("errorCode", getMessage());
    }
}
