namespace Roded.Platforms;

/// <summary>Opens addresses outside the game, in a browser as a rule.</summary>
public interface IUriHandler
{
    void Open(string uri);
}
