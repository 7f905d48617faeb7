// A pane through which what stands behind it shows blurred, or, where nobody blurs the picture, pale.
uniform sampler2D _GrabBlurTexture;
uniform vec4 _Color = vec4(0.93, 0.96, 1, 0.3);
#switch BLURRED _GrabBlurTexture

#pass Colour cull=none
#vertex
void main() {
    uv = _Uv;
    gl_Position = _ViewProjection * _World * vec4(_Position, 1);
}
#fragment
void main() {
#ifdef BLURRED
    color = vec4(mix(texture(_GrabBlurTexture, gl_FragCoord.xy * _Screen.zw).rgb, _Color.rgb, _Color.a), 1);
#else
    color = vec4(_Color.rgb, 1 - (1 - _Color.a) * (1 - _Color.a));
#endif
}
