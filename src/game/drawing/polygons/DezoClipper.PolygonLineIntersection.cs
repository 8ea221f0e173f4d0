using Clipper2Lib;

namespace DezoPolygon;

partial class DezoClipper
{
    /// <summary>Where a segment first meets the border of a polygon.</summary>
    public sealed class PolygonLineIntersection
    {
        public required Path64 Polygon;
        public Point64 SegmentP0;
        public Point64 SegmentP1;
        public Point64 Intersection;

        /// <summary>The index of the vertex at one end of the edge that was hit; <see cref="PolygonIndex1"/> is the other.</summary>
        public int PolygonIndex0;
        public int PolygonIndex1;
    }
}
