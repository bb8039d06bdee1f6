using System;
using Engine.Assets;
using Engine.Drawing;
using Engine.Objects;
using Roded.PostProcessing;
using ZARQ.Services.Core;

namespace ZARQ.PostProcess;

/// <summary>Gives the picture of the camera beside it the colours of a world, as soon as they are loaded. Slow devices go without.</summary>
public class PostProcessLayout : SceneComponent, IDisposable
{
    /// <summary>The material that changes the picture's colours in worlds without one of their own.</summary>
    [Authored]
    private AssetReference _postProcessProfileReference;

    private AssetReference _customPostProcessProfileReference;
    private AssetHandle<Material> _postProcessProfileHandle;
    private GradingPostProcess _addedComponent;

    /// <param name="profile">The world's own material; null for the usual one.</param>
    public void SetupPostProcessProfile(bool enable, AssetReference profile)
    {
        Disable();
        _customPostProcessProfileReference = profile;
        if (enable && !BenchmarkService.IsLowTierDevice && _postProcessProfileReference is { IsKeyValid: true })
        {
            var wanted = _customPostProcessProfileReference is { IsKeyValid: true } own ? own : _postProcessProfileReference;
            _postProcessProfileHandle = Loading.LoadAsync<Material>(wanted.Key);
            _postProcessProfileHandle.Completed += OnProfileLoaded;
        }
    }

    public void Dispose()
    {
        _postProcessProfileHandle?.Completed -= OnProfileLoaded;
        _postProcessProfileHandle?.Release();
        _postProcessProfileHandle = null;
        GC.SuppressFinalize(this);
    }

    protected override void OnDestroyed() => Dispose();

    private void Disable()
    {
        Destroy(_addedComponent);
        Dispose();
    }

    private void OnProfileLoaded(AssetHandle<Material> loaded)
    {
        if (loaded.Result is { } profile)
        {
            _addedComponent = AddComponent<GradingPostProcess>();
            _addedComponent.Profile = profile;
        }
    }
}
