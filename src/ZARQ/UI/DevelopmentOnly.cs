using Engine.Objects;
using Roded.QXV.Debugging;

namespace ZARQ.UI;

/// <summary>Removes its object from released games.</summary>
public sealed class DevelopmentOnly : SceneComponent
{
    protected override void OnCreated() => SceneObject.SetActive(BuildInfo.IsDevelopmentBuild);
}
