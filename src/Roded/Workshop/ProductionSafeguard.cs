using Engine.Objects;
using Roded.Debugging;

namespace Roded.Workshop;

/// <summary>In a released game, removes everything below it that has no <see cref="ProductionAvailability"/>.</summary>
public sealed class ProductionSafeguard : SceneComponent
{
    protected override void OnCreated() => OnChildrenChanged();

    protected override void OnChildrenChanged()
    {
        if (BuildInfo.IsDevelopmentBuild)
        {
            return;
        }
        foreach (var child in Transform.Children)
        {
            if (child.GetComponent<ProductionAvailability>() is { } availability)
            {
                availability.Execute();
            }
            else
            {
                DestroyNow(child.SceneObject);
            }
        }
    }
}
