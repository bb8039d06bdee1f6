// Clay with a picture on it that the player is painting.
like Clay
texture _PaintMap black
float _Blend 1

surface:
void surface(inout Surface s)
{
    likeSurface(s);
    vec4 paint = texture(_PaintMap, v_uv0.xy * _PaintMap_ST.xy + _PaintMap_ST.zw);
    s.color = mix(s.color, paint.rgb, paint.a * _Blend);
}
