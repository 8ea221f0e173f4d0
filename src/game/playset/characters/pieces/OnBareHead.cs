using DezoPlayset.Sockets;

namespace DezoPlayset.Pieces;

/// <summary>Shows what a piece has on its head, such as a nightcap, only while nothing else is there: a hat would melt into it.</summary>
public sealed partial class OnBareHead : Component
{
    [SceneData] public partial SceneObject? Look { get; set; }

    [FindAbove] partial Piece? Piece { get; }

    Socket? Head => Piece?.Socket;

    protected override void Enabled() => Refresh();

    [ListensTo(nameof(Head))]
    void OnDidAttach(Socket socket, ISocketable piece) => Refresh();

    [ListensTo(nameof(Head))]
    void OnDidDetach(Socket socket, ISocketable piece) => Refresh();

    void Refresh() => Look?.IsActive = Head is null or { IsEmpty: true };
}
