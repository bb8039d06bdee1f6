using System;
using Engine.Assets;
using Engine.Objects;

namespace ZARQ.PostProcess;

/// <summary>Gives the camera's picture the colours of a world.</summary>
public class PostProcessLayout : SceneComponent, IDisposable
{
    public void SetupPostProcessProfile(bool enable, AssetReference profile)
    {
    }

    public void Dispose()
    {
    }
}
