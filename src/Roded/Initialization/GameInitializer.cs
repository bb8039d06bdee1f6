namespace Roded.Initialization;

/// <summary>Sets up the game itself, once all modules of the framework are there.</summary>
public abstract class GameInitializer : ScriptableInitializer
{
    protected abstract void InitializeGame();

    public override void Initialize()
    {
        try
        {
            InitializeGame();
        }
        catch
        {
            OnFailure();
            throw;
        }
        OnSuccess();
    }
}
