using System.Collections;
using Roded.Extensions;

namespace Roded.PromoVideos.Configurations;

/// <summary>A part of the configuration that can be switched on.</summary>
public class Toggle : IParser
{
    public bool Enabled { get; private set; }

    public virtual void Parse(Hashtable values) => Enabled = values.GetValue("Enabled", false);

    /// <summary>A part that the document leaves out has only default values.</summary>
    protected static T ParseChild<T>(Hashtable values, string key) where T : IParser, new()
    {
        var child = new T();
        if (values.GetValue<Hashtable>(key, null) is { } table)
        {
            child.Parse(table);
        }
        return child;
    }
}
