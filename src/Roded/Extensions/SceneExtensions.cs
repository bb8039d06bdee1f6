using Engine.Objects;

namespace Roded.Extensions;

/// <summary>Finds the component at the top of a scene that stands for it.</summary>
public static class SceneExtensions
{
    public static bool TryGetRootComponent<T>(this Scene self, out T component) where T : class
    {
        component = self.FindRootComponent<T>();
        return Alive(component);
    }

    [AliveOrNull]
    public static T FindRootComponent<T>(this Scene self) where T : class
    {
        foreach (var root in self.Roots)
        {
            if (Alive(root) && root.GetComponent<T>() is { } found)
            {
                return found;
            }
        }
        return null;
    }
}
