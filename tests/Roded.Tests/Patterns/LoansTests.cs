using System.Collections.Generic;
using Roded.Patterns;

namespace Roded.Tests.Patterns;

public class LoansTests : RodedTest
{
    [Fact]
    public void What_was_begun_is_undone_once_and_the_newest_first()
    {
        var loans = new Loans(this);
        var undone = new List<string>();
        loans.AtEnd(() => undone.Add("first"));
        loans.AtEnd(() =>
        {
            undone.Add("second");
            // The end of one state may begin the next.
            loans.AtEnd(() => undone.Add("third"));
        });
        loans.UndoAll();
        Assert.Equal(["second", "first"], undone);
        loans.UndoAll();
        Assert.Equal(["second", "first", "third"], undone);
    }
}
