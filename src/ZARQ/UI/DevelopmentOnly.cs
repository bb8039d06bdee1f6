using Engine.Objects;
using Roded.QXV.Debugging;

namespace ZARQ.UI;

/// <summary>Keeps away what only developers should see.</summary>
public sealed class DevelopmentOnly : SceneComponent
{
    protected override void OnCreated() => SceneObject.SetActive(BuildInfo.IsDevelopmentBuild);
}
