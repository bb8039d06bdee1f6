// Clay with a picture printed on its front, again and again: the scale says how often to a metre. It begins so many metres up.
like Sculpt
texture _MainTex white
float _From 0

surface:
void surface(inout Surface s)
{
    vec4 paint = texture(_MainTex, v_local.xy * _MainTex_ST.xy + _MainTex_ST.zw);
    s.color = mix(s.color, paint.rgb * _Color.rgb * _Brightness, paint.a * step(_From, v_local.y) * (1.0 - v_uv0.y));
    likeSurface(s);
}
