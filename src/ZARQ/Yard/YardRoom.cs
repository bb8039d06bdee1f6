using Engine.Numbers;
using Engine.Objects;
using Engine.Paths;

namespace ZARQ.Yard;

/// <summary>Finds room for whoever is sent somewhere, so that nobody ends up inside another.</summary>
public static class YardRoom
{
    private const float Gap = 0.25f;

    /// <summary>The place itself, or one beside those who stand there.</summary>
    public static Vector3 Near(Vector3 place, PathAgent comer)
    {
        var others = Scenes.FindComponents<PathAgent>();
        // Making room for one may lead into the next.
        for (var round = 0; round < 4; round++)
        {
            var isFree = true;
            foreach (var other in others)
            {
                var away = place - other.Transform.Position;
                away.Y = 0;
                var room = comer.Radius + other.Radius + Gap;
                if (other == comer || !other.ComponentEnabled || other.HasPath || away.Length >= room - 0.01f)
                {
                    continue;
                }
                if (away.Length < 0.1f)
                {
                    away = comer.Transform.Position - other.Transform.Position;
                    away.Y = 0;
                }
                place = other.Transform.Position + away.Normalized * room;
                isFree = false;
            }
            if (isFree)
            {
                break;
            }
        }
        return place;
    }
}
