using System;
using Engine.Assets;
using Engine.Objects;
using Roded.Debugging;

namespace ZARQ.Ftux;

/// <summary>Brings the film with which the first day begins, and gives its memory back once it has been seen.</summary>
public sealed class FtuxIntroLoader : SceneComponent, IDisposable
{
    private const string IntroKey = "FTUXIntro";

    private AssetHandle<SceneObject> m_FTUXIntroAssetHandle;
    private FtuxIntroController m_FtuxIntroController;
    private Action<FtuxIntroController> m_OnLoadDoneAction;

    /// <summary>There is no film: the day begins without it.</summary>
    public bool HasFailed { get; private set; }

    public void Load(Action<FtuxIntroController> onLoadDone)
    {
        m_OnLoadDoneAction = onLoadDone;
        m_FTUXIntroAssetHandle = Loading.InstantiateAsync(IntroKey, Transform);
        m_FTUXIntroAssetHandle.Completed += OnLoaded;
    }

    public void Unload()
    {
        IfAlive(m_FtuxIntroController)?.Dispose();
        m_FtuxIntroController = null;
        if (m_FTUXIntroAssetHandle is { IsValid: true } handle)
        {
            handle.Completed -= OnLoaded;
            handle.Release();
        }
        (m_FTUXIntroAssetHandle, m_OnLoadDoneAction) = (null, null);
    }

    public void Dispose() => Unload();

    protected override void OnDestroyed() => Dispose();

    private void OnLoaded(AssetHandle<SceneObject> handle)
    {
        handle.Completed -= OnLoaded;
        m_FtuxIntroController = IfAlive(handle.Result)?.GetComponent<FtuxIntroController>();
        HasFailed = !Alive(m_FtuxIntroController);
        if (HasFailed)
        {
            Devorni.LogError($"There is no film \"{IntroKey}\".", this);
        }
        else
        {
            m_FtuxIntroController.Initialize();
        }
        var done = m_OnLoadDoneAction;
        m_OnLoadDoneAction = null;
        done?.Invoke(IfAlive(m_FtuxIntroController));
    }
}
