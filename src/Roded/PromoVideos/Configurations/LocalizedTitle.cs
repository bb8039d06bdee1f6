/*
 * Adds a text key to a toggle; Parse falls back to LETS_GO, but until it runs the key is null.
 */
using System.Collections;
using Roded.Extensions;

namespace Roded.PromoVideos.Configurations;

public class LocalizedTitle : Toggle
{
    public string LocalizedKey { get; private set; }

    public override void Parse(Hashtable values)
    {
        base.Parse(values);
        LocalizedKey = values.GetValue("LocalizedKey", "LETS_GO");
    }
}
