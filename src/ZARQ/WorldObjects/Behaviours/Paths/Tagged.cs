using System.Collections.Generic;
using System.Linq;
using ZARQ.Services;

namespace ZARQ.WorldObjects;

/// <summary>Finds the behaviours of world objects with a tag.</summary>
internal static class Tagged
{
    /// <param name="owner">Counts where nobody else is listed under the tag.</param>
    public static List<T> Find<T>(string tag, WorldObject owner = null) where T : WorldObjectBehavior
    {
        if (string.IsNullOrEmpty(tag) || tag == eWorldObjectTag.NONE.Value || Locator.Get<WorldObjectService>() is not { } service)
        {
            return [];
        }
        IEnumerable<WorldObject> things = service.GetWorldObjectsWithTag(tag);
        if (things?.Any() is not true)
        {
            things = Alive(owner) && Alive(owner.WorldObjectData) && owner.WorldObjectData.WorldObjectTags.Contains(tag) ? [owner] : [];
        }
        return [.. things.Where(Alive).Select(static thing => thing.GetBehaviour<T>()).Where(Alive)];
    }
}
