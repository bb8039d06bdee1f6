using System;
using Engine.Device;
using Roded.Types;

namespace Roded.UI.Styles;

[Serializable]
public sealed class PlatformStyleMaskPair : SerializableKeyValuePair<RuntimePlatform, ZUIStyleMask>;

/// <summary>What of a widget is styled on which platform. Of two entries for one platform the later moves to another, by its place in the list.</summary>
[Serializable]
public sealed class PlatformStyleMaskDictionary : EditableSerializableDictionary<RuntimePlatform, ZUIStyleMask, PlatformStyleMaskPair>
{
    public override void AfterRead() => AddAll(static (key, index) => key + index);

    /// <summary>That of the platform the game runs on, if it has one.</summary>
    public ZUIStyleMask GetMask(ZUIStyleMask otherwise)
        => TryGetValue(PlatformUtility.GetTargetPlatform(), out var mask) ? mask : otherwise;
}
