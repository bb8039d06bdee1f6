using Roded.Audio;
using ZARQ.Utilities;

namespace ZARQ.Ftux;

/// <summary>The people of the valley say hello; touches are off meanwhile.</summary>
public sealed class PostLaunchNewWorldIntroState : FtuxState
{
    // In seconds: if the people of the valley haven't appeared by then, the lesson goes on without them.
    private const float Patience = 11;

    private float m_Waited;

    public override void OnBegin()
    {
        base.OnBegin();
        m_Waited = 0;
        SetTouches(false);
        Hear<CutsceneGameEvent>(OnCutscene);
    }

    public override void UpdateMachineState(float deltaTime)
    {
        base.UpdateMachineState(deltaTime);
        m_Waited += deltaTime;
        if (IsRunning && m_Waited > Patience)
        {
            OnEnd();
        }
    }

    protected override void ProcessStateEnded(bool isCleanUp)
    {
        base.ProcessStateEnded(isCleanUp);
        if (!isCleanUp)
        {
            AudioManager.Existing?.ResumeSFX();
        }
    }

    private void OnCutscene(CutsceneGameEvent scene)
    {
        if (scene.Data.State == CutsceneGameEvent.eCutsceneState.END)
        {
            OnEnd();
        }
    }
}
