package org.tqz.brov.ostrum.sns;

/** A friend to whom a request goes. */
public final class FBFriendPoj
{
    private String userid = "";

    public void setUserid(String userid)
    {
        this.userid = userid;
    }

    @Override
    public String toString()
    {
        return userid;
    }
}
