using System;

namespace Roded.Hardware;

/// <summary>A permission that the player can give or refuse.</summary>
public sealed class Permission
{
    private readonly string _id;

    public Permission(string id)
    {
        ArgumentNullException.ThrowIfNull(id);
        _id = id;
    }

    public string ID => _id;
}
