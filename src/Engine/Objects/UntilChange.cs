using System;

namespace Engine.Objects;

/// <summary>What was found by looking through all scenes: it is looked for again only when something has come, gone or got another name since.</summary>
internal sealed class UntilChange<T>(Func<T> find) where T : class
{
    private T? _found;
    private int _version;

    public T Value
    {
        get
        {
            if (_found is null || _version != Hierarchy.Version)
            {
                _version = Hierarchy.Version;
                _found = find();
            }
            return _found;
        }
    }
}
