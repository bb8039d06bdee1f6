namespace Roded.Flow;

/// <summary>Asks before something that can't be undone.</summary>
public interface IConfirmationDialog
{
    void Show();
}
