using Engine.Drawing;
using Engine.Objects;

namespace RodedStudios;

/// <summary>Lets weak devices change to plainer levels of detail sooner.</summary>
public sealed class RodedLODGroup : SceneComponent
{
    public void Initialize()
    {
    }
}
