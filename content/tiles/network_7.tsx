<?xml version="1.0" encoding="UTF-8"?>
<tileset version="1.8" tiledversion="1.8.2" name="network_7" tilewidth="16" tileheight="16" tilecount="1664" columns="16">
 <properties>
  <property name="light" type="color" value="#646678"/>
 </properties>
 <image source="../../made/tiles/network_7.png" width="256" height="1664"/>
</tileset>
